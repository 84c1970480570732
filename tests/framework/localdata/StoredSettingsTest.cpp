/*
 * Checks the JSON file behind the settings: how values are written and read back, when the file is
 * written, and how it copes with bad files, failed writes and several threads. Save changes only
 * the memory; a frame of the locator starts the write, and Flush waits for it. Restart opens the
 * same file again, which shows what was really stored. The last two tests use the settings and
 * groups built on top of the storage.
 */
#include <thread>

#include "engine/core/Files.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "framework/localdata/LocalDataGroup.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/program/ExpectedExceptions.h"

namespace framework {
namespace {

// Stored as a number, so Dev appears in the file as "1".
enum class ServerType { Prod, Dev };
struct Purchase {
    std::string id;
    std::optional<std::int64_t> ts;
    // Pairs each JSON name with its member, so a purchase is stored as an object with id and ts.
    static constexpr std::tuple MEMBERS{std::pair("id", &Purchase::id), std::pair("ts", &Purchase::ts)};
    bool operator==(const Purchase&) const = default;
};

class StoredSettingsTest : public ServicesFixture {
protected:
    StoredSettingsTest() { Create(); }

    /// Simulates a restart of the program.
    void Restart() {
        storage.reset();
        storage.emplace(*locator, "QX", "storage.dat");
    }
    void TickAndWrite() {
        // Starts the write. The order matters: flushing first would find nothing to wait for.
        locator->Tick();
        storage->Flush();
    }
    // The fallback tells a missing file from an empty one.
    std::string ReadText() { return engine::ReadFile(file).value_or("none"); }
    void WriteText(std::string_view text) { ASSERT_TRUE(engine::WriteFile(file, text)); }
    std::vector<std::string> TakeBackups() {
        std::vector<std::string> texts;
        for (const auto& entry : std::filesystem::directory_iterator(file.parent_path())) {
            if (!entry.path().filename().string().starts_with("storage.dat_backup_")) continue;
            texts.push_back(engine::ReadFile(entry.path()).value_or("unreadable"));
            // Removed after reading, so the next call returns only newer backups.
            std::filesystem::remove(entry.path());
        }
        return texts;
    }

    const std::filesystem::path file = folder.path / "vorlith/storage.dat";
    std::optional<JsonFileLocalDataStorage> storage;
};

TEST_F(StoredSettingsTest, AllTypesOfValuesSurviveRestart) {
    Restart();
    const std::vector<std::int64_t> ids{3, 7};
    // Uses the largest unsigned 64-bit number, 18446744073709551615, and a negative key, to show
    // that neither loses digits or its sign.
    const OrderedMap<std::int64_t, std::uint64_t> read{{-5, ~0ull}, {1, 0}};
    const std::vector<Purchase> purchases{{"a\"b", 5}, {"", std::nullopt}};
    const std::vector<OrderedMap<std::string, Json>> notes{{{"x", 1.5}, {"y", nullptr}}};
    storage->Save("text", std::string("ab\"\xC3\xA9"));
    storage->Save("flag", true);
    storage->Save("server", ServerType::Dev);
    storage->Save("ids", ids);
    storage->Save("read", read);
    storage->Save("purchases", purchases);
    storage->Save("notes", notes);
    storage->Save("look", std::optional<std::vector<std::int64_t>>());
    storage->Save("token", std::optional<std::string>("t"));
    // Saving an empty optional text removes the entry, so token is absent from the file below. An
    // empty optional list is stored as "null" instead.
    storage->Save("token", std::optional<std::string>());
    // Nothing reaches the disk before the next frame.
    EXPECT_EQ(ReadText(), "none");
    TickAndWrite();
    EXPECT_EQ(ReadText(), R"({
  "QXtext": "ab\"é",
  "QXflag": "true",
  "QXserver": "1",
  "QXids": "[3,7]",
  "QXread": "{\"-5\":18446744073709551615,\"1\":0}",
  "QXpurchases": "[{\"id\":\"a\\\"b\",\"ts\":5},{\"id\":\"\",\"ts\":null}]",
  "QXnotes": "[{\"x\":1.5,\"y\":null}]",
  "QXlook": "null"
})");

    Restart();
    EXPECT_EQ(storage->Load("text", std::string()), "ab\"\xC3\xA9");
    EXPECT_TRUE(storage->Load("flag", false));
    EXPECT_EQ(storage->Load("server", ServerType::Prod), ServerType::Dev);
    EXPECT_EQ(storage->Load("ids", std::vector<std::int64_t>()), ids);
    const auto readAgain = storage->Load("read", OrderedMap<std::int64_t, std::uint64_t>());
    EXPECT_TRUE(std::ranges::equal(readAgain, read));
    EXPECT_EQ(storage->Load("purchases", std::vector<Purchase>()), purchases);
    EXPECT_EQ(StoredValue::Write(storage->Load("notes", decltype(notes)())), StoredValue::Write(notes));
    // The stored null wins over the given default, whereas the removed token falls back to its
    // default.
    EXPECT_EQ(storage->Load("look", std::optional(ids)), std::nullopt);
    EXPECT_EQ(storage->Load("token", std::optional<std::string>("default")), "default");

    // Drops earlier lines, so that only the two failed loads below are counted.
    TakeLines();
    // A value of the wrong type gives the default and one log line, not an exception.
    EXPECT_EQ(storage->Load("text", 5), 5);
    EXPECT_EQ(storage->Load("ids", true), true);
    const Lines lines = TakeLines();
    EXPECT_EQ(std::ranges::count_if(lines,
                                    [](const std::string& line) {
                                        return line.find("cannot load setting QX") != std::string::npos;
                                    }),
              2);
}

TEST_F(StoredSettingsTest, WritesFileOncePerFrameAndOnlyAfterChanges) {
    Restart();
    storage->Save("a", 1);
    storage->Save("b", 2);
    TakeLines();
    TickAndWrite();
    // Two changes in one frame lead to one write.
    EXPECT_EQ(TakeLines(), Lines{"[JSON_STORAGE] saving json on current thread"});
    // Saving an equal value or deleting an unknown name changes nothing, so the next frame must
    // not write.
    storage->Save("a", 1);
    storage->Delete("missing");
    locator->Tick();
    EXPECT_EQ(TakeLines(), Lines{});

    storage->Delete("a");
    // Quitting writes the last change without an explicit Flush.
    engine.Quit();
    engine.Step();
    EXPECT_EQ(ReadText(), "{\n  \"QXb\": \"2\"\n}");
}

TEST_F(StoredSettingsTest, ChangesWhilePausedAreWrittenWithoutAnotherFrame) {
    Restart();
    /// A listener that is notified of the pause only after the storage has been.
    struct Listener : WeakTarget {
        void OnPause(bool isPaused) { storage->Save("asleep", isPaused); }
        JsonFileLocalDataStorage* storage;
    } listener;
    listener.storage = &*storage;
    // The order of registration decides who is told first, so this must come after Restart has
    // created the storage.
    locator->ApplicationController().AddOnApplicationPause(Bind<&Listener::OnPause>(&listener));
    storage->Save("a", 1);
    locator->ApplicationController().NotifyApplicationPaused(true);
    // Earlier changes are on disk by the time the notification returns.
    EXPECT_NE(ReadText().find("\"QXa\": \"1\""), std::string::npos);
    // The listener's change comes too late for that write and is saved in the background, so the
    // test polls for up to 20 seconds.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (ReadText().find("\"QXasleep\": \"true\"") == std::string::npos) {
        ASSERT_LT(std::chrono::steady_clock::now(), end);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    // Wait until the writer is idle. Otherwise it would also save the following change.
    storage->Flush();
    locator->ApplicationController().NotifyApplicationPaused(false);
    // Gives an unwanted write time to show up. The listener has just saved false, but no frame has
    // followed.
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_NE(ReadText().find("\"QXasleep\": \"true\""), std::string::npos)
        << "only written with the next frame";
}

TEST_F(StoredSettingsTest, ThreadsCanSaveWhileFileIsWritten) {
    Restart();
    std::atomic<int> running = 3;
    std::vector<std::jthread> threads;
    for (int thread = 0; thread < 3; ++thread) {
        threads.emplace_back([&, thread] {
            for (int i = 0; i < 300; ++i) {
                storage->Save("shared", thread);
                storage->Save("own" + std::to_string(thread), i);
            }
            --running;
        });
    }
    while (running > 0) locator->Tick();
    // The last values may have been saved after the final frame of the loop, so one more is
    // needed.
    locator->Tick();
    // Which thread saves last is up to the scheduler, so the winner is read here instead of being
    // assumed.
    const int shared = storage->Load("shared", -1);
    // Without a Flush, the old storage has to finish its writing before it is gone.
    Restart();
    EXPECT_EQ(storage->Load("shared", -1), shared);
    for (const char* const own : {"own0", "own1", "own2"}) EXPECT_EQ(storage->Load(own, 0), 299);
}

TEST_F(StoredSettingsTest, InvalidFileIsBackedUpWithoutLoggingItsContent) {
    // Covers a wrong top-level value, a file cut short and a value that isn't text. Each is copied
    // exactly to a backup, and the storage then starts empty.
    for (const std::string_view bad : {"null", "[]", "{\"QXtoken\": \"secret\"", "{\"QXtoken\": 5}"}) {
        WriteText(bad);
        Restart();
        EXPECT_EQ(TakeBackups(), std::vector<std::string>{std::string(bad)});
        storage->Save("a", 1);
        TickAndWrite();
        EXPECT_EQ(ReadText(), "{\n  \"QXa\": \"1\"\n}");
    }
    EXPECT_EQ(ReadLog().find("secret"), std::string::npos);

    // An empty file holds nothing worth keeping, so it isn't backed up.
    WriteText("");
    Restart();
    EXPECT_EQ(TakeBackups(), std::vector<std::string>());
}

TEST_F(StoredSettingsTest, FailedWriteIsRetriedLater) {
    tests::ExpectExceptions();
    // A folder with something in it can't be replaced by a file, so the write fails.
    std::filesystem::create_directories(file / "in the way");
    Restart();
    storage->Save("a", 1);
    EXPECT_NO_THROW(TickAndWrite());
    TakeLines();
    locator->Tick();
    EXPECT_EQ(TakeLines(), Lines{}) << "not retried in every frame";

    std::filesystem::remove_all(file);
    // The retry depends on the clock: the frame above at the same time does nothing, and this one
    // writes.
    time.Advance(1);
    TickAndWrite();
    EXPECT_EQ(ReadText(), "{\n  \"QXa\": \"1\"\n}");
}

TEST_F(StoredSettingsTest, ReplacedValueStaysValidForTheFrame) {
    Restart();
    LocalDataSetting<std::vector<int>> seen(*storage, "seen", {1, 2, 3});
    std::vector<int> visited;
    // The loop walks over the value that Modify replaces on each pass. The old list has to stay
    // alive until the frame ends, so all three ids are visited.
    for (const int id : seen.Get()) {
        visited.push_back(id);
        seen.Modify([&](std::vector<int>& ids) { std::erase(ids, id); });
    }
    EXPECT_EQ(visited, (std::vector{1, 2, 3}));
    EXPECT_EQ(seen.Get(), std::vector<int>{});
}

TEST_F(StoredSettingsTest, GroupStoresAndDeletesItsSettings) {
    Restart();
    LocalDataGroup player(locator->Logger(), "PLAYER", *storage);
    LocalDataGroup shared(locator->Logger(), "SHARED", *storage);
    int sets = 0;
    auto& seen = player.Create<std::vector<int>>("seen", {1}, [&](auto& setting) {
        ++sets;
        // The callback runs once the new value is in place, so reading the setting inside it
        // already gives the 2.
        EXPECT_EQ(setting.Get().back(), 2);
    });
    auto& look = player.Create<std::optional<std::vector<int>>>("look");
    auto& count = shared.Create<int>("count", 4);

    seen.Modify([](std::vector<int>& ids) { ids.push_back(2); });
    // Setting an equal value still runs the callback, which brings the count to 2.
    seen.Set(seen.Get());
    EXPECT_EQ(sets, 2);
    // The setting holds nothing yet, so the change starts from an empty list and gives {9}.
    look.Modify([](std::vector<int>& ids) { ids.push_back(9); });
    // A number is changed by returning the new one, here 4 + 1 = 5, while lists are edited in
    // place.
    count.Modify([](int saved) { return saved + 1; });
    seen.Clear();
    // The value outlives Clear. Only DeleteAll below brings back the default.
    EXPECT_EQ(seen.Get(), (std::vector{1, 2}));
    EXPECT_EQ(look.Get(), std::vector{9});

    player.DeleteAll();
    EXPECT_EQ(seen.Get(), std::vector{1}) << "the default never changes";
    EXPECT_EQ(look.Get(), std::nullopt);
    TickAndWrite();
    // The other group keeps its setting, although both share one storage.
    EXPECT_EQ(ReadText(), "{\n  \"QXSHARED__count\": \"5\"\n}");

    TakeLines();
    // The second setting reads the stored 5 and not the default of an int.
    EXPECT_EQ(shared.Create<int>("count").Get(), 5);
    EXPECT_NE(TakeLines(), Lines{}) << "a duplicate tag is reported";
}

}  // namespace
}  // namespace framework
