/*
 * Kills a program again and again while it saves settings, and checks that the next start finds a
 * complete set, either the old or the new one. The disabled test is the child: it reports what it
 * found, then saves and reports in an endless loop. The other test reads those numbers through a
 * pipe, kills the child at a varying moment and starts another in the same folder.
 */
#include <fcntl.h>
#include <unistd.h>

#include <cstdlib>
#include <iostream>
#include <random>
#include <thread>

#include "engine/core/Files.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "framework/localdata/LocalDataGroup.h"
#include "framework/localdata/SealedLocalDataStorage.h"
#include "platform/keystore/FileKeyStore.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/program/TestProcess.h"

namespace framework {
namespace {

namespace fs = std::filesystem;

constexpr const char* FOLDER_VARIABLE = "KILLED_WHILE_SAVING_FOLDER";
constexpr const char* SECRET = "secret-login-";
// Saved numbers start at 0 and only grow, so a negative one can't be mistaken for them.
constexpr int DAMAGED = -1;

/// The program that the test kills. It writes to standard output which settings it has found, and then which
/// it has saved.
TEST(KilledWhileSaving, DISABLED_ChildThatSavesUntilKilled) {
    const fs::path folder = std::getenv(FOLDER_VARIABLE);
    engine::log::SetEcho(false);
    engine::Engine engine(engine::EngineConfig{.dataFolder = folder / "data"});
    const auto locator = ServiceLocator::Create(std::make_unique<ApplicationController>(), false,
                                                std::make_unique<DevTools>(), "1.2.3.4");
    JsonFileLocalDataStorage storage(*locator, "QX", "storage.dat");
    platform::FileKeyStore keys(folder / "key");
    // Wraps the same storage that holds the plain settings, so sealed and plain values end up in
    // one file.
    SealedLocalDataStorage sealed(locator->Logger(), storage, keys);
    LocalDataGroup group(locator->Logger(), "PLAYER", storage);
    auto& first = group.Create<int>("first");
    auto& token = group.CreateIn<std::optional<std::string>>(sealed, "token");
    auto& last = group.Create<std::vector<int>>("last");

    const auto report = [](int value) {
        // A pipe takes so few bytes in one piece, so a kill can't leave half a number behind.
        // Other text on standard output would be read as numbers.
        if (write(STDOUT_FILENO, &value, sizeof value) != sizeof value) std::abort();
    };
    int saved = first.Get();
    // All three settings must come from the same round. If first is 5, the token must end in 5 and
    // last must hold a hundred fives. 0 means that nothing has been saved yet.
    const bool isWhole = saved == 0 || (token.Get() == SECRET + std::to_string(saved) &&
                                        last.Get() == std::vector(100, saved));
    report(isWhole ? saved : DAMAGED);
    while (true) {
        first.Set(++saved);
        token.Set(SECRET + std::to_string(saved));
        last.Set(std::vector(100, saved));
        locator->Tick();
        // Must come before the report, so that a reported number is already in the file.
        storage.Flush();
        report(saved);
    }
}

class Program {
public:
    explicit Program(const fs::path& folder) {
        int ends[2];
        // Close-on-exec keeps these descriptors from staying open in started programs, where a
        // spare write end would hide the end of the output.
        if (pipe2(ends, O_CLOEXEC) != 0) std::abort();
        _process.emplace("KilledWhileSaving.DISABLED_ChildThatSavesUntilKilled",
                         std::vector{FOLDER_VARIABLE + ("=" + folder.string())}, ends[1]);
        // As long as this process holds a write end, reading would block after the child's death
        // instead of reporting the end.
        close(ends[1]);
        _output = ends[0];
    }
    ~Program() { close(_output); }

    /// Returns the next number that the program writes, or nothing once it has ended.
    std::optional<int> ReadNumber() const {
        int value = 0;
        return read(_output, &value, sizeof value) == sizeof value ? std::optional(value) : std::nullopt;
    }
    bool Kill() { return _process->Kill(); }

private:
    std::optional<tests::TestProcess> _process;
    int _output;
};

TEST(KilledWhileSaving, RestartFindsOldOrNewSettings) {
    // Shared by all rounds, so each child starts from what the killed one left.
    const TempFolder folder;
    constexpr int KILLS = 100;
    // The fixed seed repeats the same rounds and delays in each run.
    std::minstd_rand random(1);
    int saved = 0;
    int killedWhileWriting = 0;
    for (int i = 0; i < KILLS; ++i) {
        Program program(folder.path);
        const std::optional<int> found = program.ReadNumber();
        // After a report of 41, the file may hold 41, or 42 if the child was killed between
        // writing and reporting. In the message -2 means that no number came, as -1 already stands
        // for damaged settings.
        ASSERT_TRUE(found == saved || found == saved + 1) << found.value_or(-2) << " after " << saved;
        saved = *found;
        // Skips up to three rounds and then waits for less than half a millisecond, so the kills
        // hit different stages of saving.
        for (auto rounds = random() % 4; rounds > 0; --rounds) saved = program.ReadNumber().value_or(DAMAGED);
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 500));
        // Reports sent before the kill are still in the pipe. They are read to the end to learn
        // the last number.
        ASSERT_TRUE(program.Kill());
        while (const auto next = program.ReadNumber()) saved = *next;

        std::error_code missing;
        // With the error code, a folder that doesn't exist counts as empty instead of throwing.
        // The files are removed so that each is counted once.
        for (const auto& file : fs::directory_iterator(folder.path / "data/.unfinished", missing)) {
            ++killedWhileWriting;
            fs::remove(file.path());
        }
    }
    // Printed and not checked, because the number depends on timing.
    std::cout << killedWhileWriting << " of " << KILLS << " were killed in the middle of writing\n";
    for (const auto& entry : fs::recursive_directory_iterator(folder.path)) {
        const std::string text = engine::ReadFile(entry.path()).value_or("");
        EXPECT_EQ(text.find(SECRET), std::string::npos) << entry.path();
    }
}

}  // namespace
}  // namespace framework
