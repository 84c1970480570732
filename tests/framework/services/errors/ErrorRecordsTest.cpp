/*
 * Follows error records from the logged message to their deletion. A message goes from the logger
 * to ErrorLogger, which writes a file into its folder; ErrorSender offers such files to a callback
 * and deletes them once they are accepted. AnrDetector keeps the record of a hang in a folder of
 * its own, and it either disappears when the main thread goes on or joins the other records in the
 * next run. Files are written while the test continues, so tests either call End first or poll the
 * folder.
 */
#include <sys/wait.h>

#include <fstream>
#include <thread>

#include "engine/core/Files.h"
#include "framework/core/FileStorage.h"
#include "framework/services/errors/AnrDetector.h"
#include "framework/services/errors/ErrorLogger.h"
#include "framework/services/errors/ErrorSender.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

using namespace std::chrono_literals;

class ErrorRecordsTest : public ServicesFixture {
protected:
    // Covers tests that don't call End themselves. After an explicit End the locator is empty, so
    // the second call returns at once.
    ~ErrorRecordsTest() override { End(); }

    /// `log` replaces this run's log as the one that is added to the records.
    void StartRun(ILogReader* log = nullptr) {
        Create();
        // The last argument of LogsReader limits the logs in a record to 40 characters, and the
        // lambda supplies the user id that the records contain.
        errors = std::make_shared<ErrorLogger>(
            *locator, std::make_unique<VerificationUtils>(locator->Logger(), ErrorLoggerSettings()),
            LogsReader(log ? *log : locator->LogReader(), locator->DevTools(), true, 40),
            [] { return "1001"; });
        locator->Logger().LogAdded().Subscribe<&ErrorLogger::SaveIssue>(errors.get());
    }
    void End() {
        if (!locator) return;
        // Waits for outstanding work before anything is released. Without this, a test could count
        // the records before the last one is written.
        EXPECT_TRUE(locator->Finish(1min));
        errors.reset();
        locator.reset();
    }

    // A folder that doesn't exist gives an empty list instead of an exception, because the
    // iterator receives an error code. The order of the files is unspecified, so tests index the
    // result only where they expect a single file.
    std::vector<std::filesystem::path> Records(std::string_view dir = ErrorLogger::DIR) const {
        std::vector<std::filesystem::path> files;
        std::error_code missing;
        for (const auto& entry : std::filesystem::directory_iterator(folder.path / dir, missing))
            files.push_back(entry.path());
        return files;
    }
    static ErrorInfo Read(const std::filesystem::path& file) {
        ErrorInfo record;
        StoredValue::Read(Json::Parse(engine::ReadFile(file).value()), record);
        return record;
    }
    /// Keeps the main thread ticking until the condition is true.
    void Until(const std::function<bool()>& condition) {
        // The limit turns a condition that never comes true into a failure instead of an endless
        // test. ASSERT_LT only leaves this method, so the calling test still continues with its
        // next line.
        const auto end = std::chrono::steady_clock::now() + 60s;
        while (!condition()) {
            ASSERT_LT(std::chrono::steady_clock::now(), end);
            locator->Tick();
            std::this_thread::sleep_for(1ms);
        }
    }

    std::shared_ptr<ErrorLogger> errors;
};

TEST_F(ErrorRecordsTest, SameWarningFromManyThreadsIsRecordedOnce) {
    StartRun();
    errors->SetUserData("battle", "12");
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 8; ++thread) {
        threads.emplace_back([this, thread] {
            // The 400 warnings differ only in their number, from 0 to 49 * 7 = 343, and numbers
            // are ignored when errors are compared. The byte FF never occurs in valid UTF-8, yet
            // the record must remain readable as JSON.
            for (int i = 0; i < 50; ++i)
                locator->Logger().Warning("\xC3\xA4 lost " + std::to_string(i * thread) + "\xFF");
        });
    }
    for (std::thread& thread : threads) thread.join();
    End();

    ASSERT_EQ(Records().size(), 1u);
    const ErrorInfo record = Read(Records()[0]);
    EXPECT_TRUE(record.message.starts_with("\xC3\xA4 lost ")) << record.message;
    EXPECT_EQ(Records()[0].filename(), record.timestamp + "_" + record.crc);
    EXPECT_EQ(record.priority, Priority::Warning);
    EXPECT_EQ(record.userId, "1001");
    EXPECT_EQ(record.gameVersion, "1.2.3.4");
    EXPECT_EQ(*record.userData.Find("battle"), "12");
    // The limit of 40 counts characters, and a character takes up to four bytes in UTF-8: 40 * 4 =
    // 160.
    EXPECT_LE(record.logs->size(), 160u);
    EXPECT_FALSE(record.isAnr);
    EXPECT_FALSE(record.fullLogsCompressed);
}

TEST_F(ErrorRecordsTest, GetLastLogsDoesNotSplitCharacters) {
    Create();
    std::string dice;
    for (int i = 0; i < 20; ++i) dice += "\xF0\x9F\x8E\xB2";
    locator->Logger().Info(dice);
    ReadLog();
    const LogsReader reader(locator->LogReader(), locator->DevTools(), true, 10);
    // The log holds 20 dice of four bytes each and a line break. Of the ten characters allowed,
    // the line break takes one, which leaves nine dice or 36 bytes. Cutting by bytes could end
    // inside a die.
    EXPECT_EQ(reader.GetLastLogs(), dice.substr(0, 9 * 4) + "\n");
}

TEST_F(ErrorRecordsTest, FailureToWriteRecordIsLoggedButNotRecorded) {
    // A file now occupies the path of the records folder, so no record can be created in it.
    engine::WriteFile(folder.path / ErrorLogger::DIR, "in the way");
    StartRun();
    locator->Logger().Warning("lost");
    End();
    std::filesystem::remove(folder.path / ErrorLogger::DIR);
    // The failure to write the record is logged, and only once.
    int failures = 0;
    for (const auto& line : TakeLines()) failures += line.starts_with("[EXCEPTION]");
    // The failure is itself logged through the logger that ErrorLogger listens to. If it were
    // recorded like other errors, each failed attempt would cause another.
    EXPECT_EQ(failures, 1);
}

TEST_F(ErrorRecordsTest, ErrorsAreRecordedEvenIfTheLogCannotBeRead) {
    struct DamagedLog final : ILogReader {
        std::optional<std::string> Read(const std::string&) override { throw std::runtime_error("damaged"); }
        std::optional<std::string> ReadCurrent() override { return Read(""); }
        std::optional<std::string> ReadEndOfCurrent(std::size_t) override { return Read(""); }
        std::vector<std::string> GetLogFilePaths() override { return {}; }
    } log;
    StartRun(&log);
    // Called directly on the test's thread, so an exception from the damaged log would arrive
    // here. The warning that follows must be recorded as well, which shows that the failed read
    // doesn't block later records on this thread.
    EXPECT_NO_THROW(errors->SaveAnr(std::string(ErrorLogger::DIR)));
    locator->Logger().Warning("a later warning on the same thread");
    End();
    EXPECT_EQ(Records().size(), 2u);
}

/// Code that reads the folder while a large record is being written must never mistake half of it for a
/// damaged one.
TEST_F(ErrorRecordsTest, RecordFilesAreNeverVisibleHalfWritten) {
    StartRun();
    // Eight mebibytes make writing take long enough for the loop below to have a chance of seeing
    // the file while it is unfinished.
    errors->SetUserData("large", std::string(8 << 20, 'x'));
    locator->Logger().Warning("lost");
    while (Records().empty()) std::this_thread::yield();
    EXPECT_NO_THROW(Read(Records()[0]));
}

TEST_F(ErrorRecordsTest, SenderRetriesFailedRecordsAndDeletesBrokenOnes) {
    const std::filesystem::path records = folder.path / ErrorLogger::DIR;
    // This JSON ends inside a string, so it can't be parsed. The sender must delete it without
    // offering it to the callback.
    engine::WriteFile(records / "1_broken", R"({"Message": "lo)");
    engine::WriteFile(records / "2_refused", R"({"Message": "refused"})");
    engine::WriteFile(records / "3_accepted", R"({"Message": "accepted"})");
    StartRun();
    std::vector<std::string> offered;
    const auto sender = std::make_shared<ErrorSender>(
        *locator, 0, [&](const ErrorInfo& error, const std::function<void(bool)>& onFinish) {
            offered.push_back(error.message);
            onFinish(error.message == "accepted");
        });
    sender->Start();
    Until([&] { return offered.size() == 3; });
    // The refused record doesn't hold up the accepted one and is offered again after it. Its file
    // is the only one left.
    EXPECT_EQ(offered, Lines({"refused", "accepted", "refused"}));
    EXPECT_EQ(Records(), std::vector{records / "2_refused"});

    // With sending switched off, the remaining record is deleted without another call of the
    // callback, so the number of offers stays at three.
    sender->SetSendErrors(false);
    Until([&] { return Records().empty(); });
    EXPECT_EQ(offered.size(), 3u);
}

TEST_F(ErrorRecordsTest, HangRecordIsRemovedWhenMainThreadContinues) {
    StartRun();
    const auto detector = std::make_shared<AnrDetector>(*locator, 1000, errors);
    locator->AddTicker(detector.get());
    detector->Start();
    const auto sleepEnd = std::chrono::steady_clock::now() + 2s;
    // Nothing ticks during these two seconds, which would look like a hang. A paused app isn't
    // expected to tick, so no record may appear.
    locator->ApplicationController().NotifyApplicationPaused(true);
    while (std::chrono::steady_clock::now() < sleepEnd) EXPECT_TRUE(Records(AnrDetector::DIR).empty());
    // From here on the missing ticks do count as a hang. The next loop deliberately doesn't tick;
    // the record goes away only when Until starts ticking again.
    locator->ApplicationController().NotifyApplicationPaused(false);

    while (Records(AnrDetector::DIR).empty()) std::this_thread::sleep_for(1ms);
    EXPECT_TRUE(Read(Records(AnrDetector::DIR)[0]).isAnr);
    Until([&] { return Records(AnrDetector::DIR).empty(); });
}

TEST_F(ErrorRecordsTest, HangThatEndedTheAppIsReportedByNextRun) {
    // The child plays the run that hangs, and shares only the files with the parent. It forks
    // before StartRun, because only the calling thread continues in a child. The child must never
    // leave its branch, or it would carry on with the rest of the tests.
    const pid_t child = fork();
    if (child == 0) {
        StartRun();
        std::make_shared<AnrDetector>(*locator, 1000, errors)->Start();
        while (true) std::this_thread::sleep_for(1h);
    }
    while (Records(AnrDetector::DIR).empty()) std::this_thread::sleep_for(1ms);
    // SIGKILL can't be handled, so the child has no chance to tidy up its record. Waiting for it
    // ensures that it is gone before the next run starts.
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);

    StartRun();
    // This run creates no AnrDetector, so StartRun alone has to move the record into the folder of
    // ordinary errors.
    EXPECT_TRUE(Records(AnrDetector::DIR).empty());
    ASSERT_EQ(Records().size(), 1u);
    EXPECT_EQ(Read(Records()[0]).message, "ANR");
}

}  // namespace
}  // namespace framework
