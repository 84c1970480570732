/*
 * Exercises a file storage that is rooted in a data folder inside a temporary folder. The tests
 * cover whole-file saving and loading, listing while another thread writes, moving and copying,
 * paths that lead out of the data folder, and line streams. The storage reports failures to the
 * recording logger, so a test can tell failures that are logged from those that are only returned.
 */
#include "framework/core/FileStorage.h"

#include <atomic>
#include <thread>

#include "engine/core/Files.h"
#include "tests/framework/core/RecordingLogger.h"
#include "tests/framework/core/TempFolder.h"

namespace framework {
namespace {

namespace fs = std::filesystem;

using Lines = RecordingLogger::Lines;

class FileStorageTest : public testing::Test {
protected:
    FileStorageTest() { storage.SetLogger(&logger); }

    // Returns the number of lines logged since the last call and starts the count afresh.
    std::size_t TakeFailures() { return std::exchange(logger.lines, {}).size(); }

    TempFolder folder;
    RecordingLogger logger;
    FileStorage storage{folder.path / "data"};
};

TEST_F(FileStorageTest, SavesAndLoadsWholeFiles) {
    storage.SaveFile("x/y/z.dat", "first");
    // The second save replaces the first. The explicit length keeps the zero byte in the string,
    // so the file must hold all three bytes rather than end at the zero.
    storage.SaveFile("x/y/z.dat", std::string("a\0b", 3));
    EXPECT_EQ(storage.LoadFile("x/y/z.dat"), std::string("a\0b", 3));
    EXPECT_EQ(storage.GetAbsolutePath("x/y"), (folder.path / "data/x/y").string());
    EXPECT_EQ(storage.GetAbsolutePath("/x"), "/x");
    EXPECT_EQ(storage.GetAllFilesInDirectory("x", true), Lines{"x/y/z.dat"}) << "no other files remain";
    // Without recursion the file isn't found, because it lies one folder deeper, in "x/y".
    EXPECT_EQ(storage.GetAllFilesInDirectory("x", false), Lines{});
    EXPECT_EQ(storage.GetAllFilesInDirectory("missing", true), Lines{});
    EXPECT_EQ(TakeFailures(), 0u);

    std::exception_ptr failure;
    // This overload hands the failure to the caller and logs nothing, whereas the three failing
    // calls below log one line each.
    EXPECT_EQ(storage.LoadFile("missing", failure), std::nullopt);
    EXPECT_TRUE(failure);
    EXPECT_EQ(TakeFailures(), 0u);
    EXPECT_ANY_THROW(storage.LoadFile("missing"));
    // The path leads through a file as if it were a folder, so its parent folder can't be created.
    EXPECT_ANY_THROW(storage.SaveFile("x/y/z.dat/below a file", "data"));
    EXPECT_EQ(storage.GetFileStream("missing", FileMode::Open, FileAccess::Read), nullptr);
    EXPECT_EQ(TakeFailures(), 3u);
}

TEST_F(FileStorageTest, ListsOnlyCompleteFiles) {
    const fs::path unfinished = folder.path / "data/.unfinished";
    ASSERT_TRUE(engine::WriteFile(unfinished / "old", "half a f"));
    ASSERT_TRUE(engine::WriteFile(unfinished / "young", "half a f"));
    // Creating a storage clears this two-hour-old leftover but keeps the young file, which another
    // storage might still be writing.
    fs::last_write_time(unfinished / "old", fs::file_time_type::clock::now() - std::chrono::hours(2));
    FileStorage next(folder.path / "data");
    EXPECT_FALSE(fs::exists(unfinished / "old"));
    EXPECT_TRUE(fs::exists(unfinished / "young"));

    std::atomic<bool> isSaving = true;
    // The seven names are rewritten with changing sizes: "x/0" gets 0 letters at i = 0 and 20,000
    // at i = 7. Each text ends with a dot, so a file that is read half-written shows up by its
    // last character.
    std::thread writer([&] {
        for (int i = 0; i < 1000; ++i)
            next.SaveFile("x/" + std::to_string(i % 7), std::string(i % 5 * 10'000, 'x') + '.');
        isSaving = false;
    });
    // Files are listed and loaded while they are being replaced. A listed file must exist at every
    // moment, since LoadFile throws for a missing one.
    while (isSaving)
        for (const std::string& file : next.GetAllFilesInDirectory("", true))
            EXPECT_EQ(next.LoadFile(file).back(), '.') << file;
    writer.join();
    // Seven names were written; the young unfinished file still exists but must not be listed.
    EXPECT_EQ(next.GetAllFilesInDirectory("", true).size(), 7u);
}

TEST_F(FileStorageTest, MovesAndCopiesFilesAndKeepsBothAfterFailure) {
    storage.SaveFile("a", "A");
    storage.SaveFile("b", "B");
    // Without permission to overwrite, an existing target makes the call return false and both
    // files stay as they were.
    EXPECT_FALSE(storage.MoveFile("a", "b", false));
    EXPECT_FALSE(storage.CopyFile("a", "b", false));
    // Overwriting is allowed here, but the missing source must be noticed before the target is
    // touched.
    EXPECT_FALSE(storage.MoveFile("missing", "b", true));
    EXPECT_EQ(storage.LoadFile("b"), "B");
    // Moving or copying a file onto itself succeeds and must not delete or empty it.
    EXPECT_TRUE(storage.MoveFile("b", "b", true));
    EXPECT_TRUE(storage.CopyFile("b", "b", true));
    EXPECT_EQ(storage.LoadFile("b"), "B");
    EXPECT_EQ(TakeFailures(), 0u);

    // A folder that isn't empty can't be replaced by a file, so the move fails and has to leave
    // its source in place.
    fs::create_directories(folder.path / "data/full/of things");
    EXPECT_FALSE(storage.MoveFile("a", "full", true));
    EXPECT_EQ(storage.LoadFile("a"), "A");
    // The missing folder "new" is created for the copy.
    EXPECT_TRUE(storage.CopyFile("a", "new/copy", false));
    EXPECT_TRUE(storage.MoveFile("a", "b", true));
    EXPECT_EQ(storage.LoadFile("b") + storage.LoadFile("new/copy"), "AA");
    EXPECT_FALSE(storage.FileExists("a"));
    EXPECT_TRUE(storage.RemoveFile("b"));
    EXPECT_FALSE(storage.RemoveFile("b"));
    // A folder with content is removed only when recursion is asked for; otherwise the call
    // throws.
    EXPECT_ANY_THROW(storage.RemoveDirectory("new", false));
    EXPECT_TRUE(storage.RemoveDirectory("new", true));
    EXPECT_FALSE(storage.RemoveDirectory("new", true));
}

TEST_F(FileStorageTest, ChangesNothingOutsideTheDataFolder) {
    const std::string outside = folder.path / "outside";
    ASSERT_TRUE(engine::WriteFile(outside, "theirs"));
    storage.SaveFile("mine", "mine");
    // The list covers parent steps, an absolute path, an absolute path that leaves the data folder
    // again, and the data folder itself.
    for (const std::string& path :
         {std::string("../outside"), std::string("x/../../outside"), outside,
          (folder.path / "data/../outside").string(), std::string("."), std::string()}) {
        SCOPED_TRACE(path);
        EXPECT_ANY_THROW(storage.SaveFile(path, "gone"));
        EXPECT_EQ(storage.GetFileStream(path, FileMode::Append, FileAccess::Write), nullptr);
        EXPECT_EQ(storage.GetFileStream(path, FileMode::Open, FileAccess::ReadWrite), nullptr);
        EXPECT_FALSE(storage.RemoveFile(path));
        // Moving a file in from outside is refused as well, because it would remove the source
        // there.
        EXPECT_FALSE(storage.MoveFile(path, "here", true));
        EXPECT_FALSE(storage.MoveFile("mine", path, true));
        EXPECT_FALSE(storage.CopyFile("mine", path, true));
        EXPECT_ANY_THROW(storage.RemoveDirectory(path, true));
    }
    EXPECT_EQ(engine::ReadFile(outside), "theirs");
    // Reading by an absolute path outside the data folder is allowed; only changes are refused.
    EXPECT_EQ(storage.LoadFile(outside), "theirs");
    EXPECT_EQ(storage.LoadFile(folder.path / "data/mine"), "mine");
    // An absolute path is accepted for writing when it leads into the data folder, and it names
    // the same file as "mine".
    storage.SaveFile(folder.path / "data/mine", "by its whole path");
    EXPECT_EQ(storage.LoadFile("mine"), "by its whole path");
}

TEST_F(FileStorageTest, StreamsWriteAtTheEndAfterReading) {
    storage.OpenFile("lines", FileMode::CreateNew, FileAccess::ReadWrite, [](IFileStream* stream) {
        // Each text in the list becomes a line of its own, and the empty one is left out: the file
        // starts with "0\n1\n2\n3\n".
        stream->Write({"0", "", "1", "2", "3"});
        // The arguments are the lines to skip and the lines to take; a count of 0, as used below,
        // means all the remaining ones.
        EXPECT_EQ(stream->ReadLines(1, 2), (Lines{"1", "2"}));
        // The read above stopped in the middle of the file, yet this must be added at the end.
        // "\r\n", "\n" and a lone "\r" each end a line, so "4\r\n\r5" reads as "4", "" and "5".
        stream->Write("4\r\n\r5");
        EXPECT_EQ(stream->ReadLines(3, 0), (Lines{"3", "4", "", "5"}));
        EXPECT_EQ(stream->ReadLines(9, 0), Lines{});
        stream->Write("6");
    });
    EXPECT_EQ(storage.LoadFile("lines"), "0\n1\n2\n3\n4\r\n\r56");
    const auto stream = storage.GetFileStream("lines", FileMode::Append, FileAccess::ReadWrite);
    stream->Write("7");
    // Reading covers the whole file from its start, although the stream was opened for appending.
    EXPECT_EQ(stream->ReadString(), "0\n1\n2\n3\n4\r\n\r567");
    EXPECT_EQ(storage.GetFileStream("lines", FileMode::CreateNew, FileAccess::Write), nullptr);
}

}  // namespace
}  // namespace framework
