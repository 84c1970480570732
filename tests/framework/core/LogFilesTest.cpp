/*
 * Checks that log lines reach the log file whatever happens around them: many threads at once, an
 * early shutdown, or a folder that can't be written for a while. The services fixture creates the
 * locator, whose logger writes the file. The tests then read the file back and compare the lines
 * and their order. Cleaning up old log files is covered too.
 */
#include <sys/resource.h>
#include <csignal>

#include "engine/core/Files.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

namespace fs = std::filesystem;

// The file name is the same number of seconds that stands in the second field of the lines written
// at the start.
constexpr const char* LOG = "vorlith/logs/1767225600.log";

class LogFilesTest : public ServicesFixture {
protected:
    const fs::path logFolder = folder.path / "vorlith/logs";
    const fs::path logFile = folder.path / LOG;

    std::string ReadFile() const { return engine::ReadFile(logFile).value_or(""); }
};

TEST_F(LogFilesTest, AllLinesAreWrittenBeforeTheLoggerIsDestroyed) {
    constexpr int THREADS = 8;
    constexpr int LINES = 2000;
    Create();
    std::vector<std::thread> threads;
    for (int thread = 0; thread < THREADS; ++thread)
        threads.emplace_back([&, thread] {
            for (int i = 0; i < LINES; ++i)
                locator->Logger().Info(std::to_string(thread) + " " + std::to_string(i));
        });
    for (std::thread& thread : threads) thread.join();
    // These three bytes encode a surrogate, which UTF-8 doesn't permit; the file must contain "|"
    // in their place.
    locator->Logger().Info("broken \xED\xA0\x80 half");
    locator->Logger().Info("last");
    // There is no flush before this, so destroying the services has to write out the lines that
    // are still waiting.
    locator.reset();

    // Holds the number expected next from each thread. Lines of different threads may mix, but
    // those of one thread must count up without a gap.
    std::vector<int> next(THREADS, 0);
    const std::string log = ReadFile();
    std::istringstream lines(log);
    for (std::string line; std::getline(lines, line);) {
        int thread = 0, number = 0;
        // Skips the three bracketed fields and reads two numbers; lines that don't come from the
        // threads fail to match and are passed over.
        if (std::sscanf(line.c_str(), "[%*f] [%*d] [%*d] %d %d", &thread, &number) != 2) continue;
        EXPECT_EQ(number, next[static_cast<std::size_t>(thread)]++);
    }
    EXPECT_EQ(next, std::vector<int>(THREADS, LINES));
    EXPECT_TRUE(log.ends_with("broken | half\n[0] [1767225600] [0] last\n"));
}

TEST_F(LogFilesTest, CleanUpKeepsTheNewestFiles) {
    for (const char* name : {"1", "2", "3", "4", "5", "6"})
        ASSERT_TRUE(engine::WriteFile(logFolder / (std::string("170000000") + name + ".log"), "old"));
    Create();
    ReadLog();
    // Of the six old files the two oldest go. The current log isn't counted among the four to
    // keep, so five files remain.
    EXPECT_EQ(locator->LogFilesCleaner().CleanUp(4), 2);
    EXPECT_EQ(locator->LogFilesCleaner().CleanUp(4), 0);
    Lines paths = locator->LogReader().GetLogFilePaths();
    std::ranges::sort(paths);
    EXPECT_EQ(paths, (Lines{"vorlith/logs/1700000003.log", "vorlith/logs/1700000004.log",
                            "vorlith/logs/1700000005.log", "vorlith/logs/1700000006.log", LOG}));
    EXPECT_EQ(locator->LogReader().Read(paths[0]), "old");
    EXPECT_FALSE(locator->Logger().Files().RemoveLogFile(LOG));
}

/// Limits the size to which files can grow, like a full disk.
void SetFileSizeLimit(rlim_t bytes) {
    // By default this signal ends the process when a file grows past the limit; ignored, it lets
    // the write fail with an error instead.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    // Only the soft limit changes, and it may not exceed the hard one. The hard limit stays as it
    // is, so the soft one can be raised again afterwards.
    limit.rlim_cur = std::min(bytes, limit.rlim_max);
    setrlimit(RLIMIT_FSIZE, &limit);
}

// A way to make writing fail: begin brings the fault about, end takes it away, and name becomes
// part of the test's name.
struct WriteFailure {
    const char* name;
    void (*begin)(const fs::path& dataFolder);
    void (*end)(const fs::path& dataFolder);
};

class LogFileFailureTest : public LogFilesTest, public testing::WithParamInterface<WriteFailure> {};

TEST_P(LogFileFailureTest, WriteFailureIsReportedOnceAndLosesNoLines) {
    // The fault exists before the logger does, so the very first attempts to write already run
    // into it.
    GetParam().begin(folder.path);
    // std::clock counts the CPU time of the whole process, so the 500 ms of sleeping below add
    // nothing, while a writer that retries without pausing would exceed the quarter of a second.
    const std::clock_t before = std::clock();
    Create();
    constexpr int LINES = 50;
    for (int i = 0; i < LINES; ++i) {
        locator->Logger().Info("line " + std::to_string(i));
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    // With no time to wait, the flush must admit that lines are still unwritten.
    EXPECT_FALSE(locator->Logger().Files().Flush(std::chrono::milliseconds(0)));
    EXPECT_LT(std::clock() - before, CLOCKS_PER_SEC / 4)
        << "the writer uses too much CPU time while it retries";

    GetParam().end(folder.path);
    std::string expected;
    for (int i = 0; i < LINES; ++i) expected += "[0] [1767225600] [0] line " + std::to_string(i) + "\n";
    // The fault is over, so the lines kept back can now be written. They must appear once each and
    // in order, with a single report about the failure among them.
    std::istringstream log(ReadLog());
    std::string found;
    int reports = 0;
    for (std::string line; std::getline(log, line);) {
        if (line.find("] line ") != std::string::npos) found += line + "\n";
        if (line.ends_with("the log file can't be written: " + std::string(LOG))) ++reports;
    }
    EXPECT_EQ(reports, 1);
    EXPECT_EQ(found, expected);
}

// The faults differ in where writing fails: a file may not grow beyond 100 bytes, the folder is a
// link into /proc, where no files can be created, or a plain file occupies the place of the log
// folder.
INSTANTIATE_TEST_SUITE_P(
    All, LogFileFailureTest,
    testing::Values(
        WriteFailure{"FullDisk", [](const fs::path&) { SetFileSizeLimit(100); },
                     [](const fs::path&) { SetFileSizeLimit(RLIM_INFINITY); }},
        WriteFailure{"UnwritableFolder",
                     [](const fs::path& data) { fs::create_directory_symlink("/proc", data / "vorlith"); },
                     [](const fs::path& data) { fs::remove(data / "vorlith"); }},
        WriteFailure{"DamagedPath",
                     [](const fs::path& data) { engine::WriteFile(data / "vorlith/logs", "no folder"); },
                     [](const fs::path& data) { fs::remove(data / "vorlith/logs"); }}),
    [](const auto& failure) { return failure.param.name; });

}  // namespace
}  // namespace framework
