#include "game/model/BattleLog.h"
#include "game/model/Chat.h"
#include "game/model/ControlNodes.h"
#include "game/model/Gifts.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "tests/game/actions/GameFixture.h"

namespace game {
namespace {

using framework::IEventListener;
using framework::Lines;
using model::GameStateEventData;
using model::RefreshDataEventData;
using model::StopTutorialEventData;

class LifeCycleTests : public GameFixture {
protected:
    LifeCycleTests() : _recorder(*this) { time.Advance(2); }

    /// Frames until the last of these comes, and then some.
    void ExpectEvents(const Lines& expected) {
        EXPECT_TRUE(Until([&] { return events.size() >= expected.size(); }));
        Settle();
        EXPECT_EQ(std::exchange(events, {}), expected);
    }
    void LogInAsWren() {
        LogIn(WREN);
        time.Advance(2);
        events.clear();
    }
    void NotifyPaused(bool isPaused) { locator->ApplicationController().NotifyApplicationPaused(isPaused); }
    /// Whatever comes before: the game begins anew with an empty tree, and nothing is restored over the old
    /// one.
    void ExpectFullRestart() {
        EXPECT_TRUE(Until([&] { return std::ranges::find(events, "Startup, empty") != events.end(); }));
        EXPECT_EQ(std::ranges::find(events, "SoftReloadFinished, full"), events.end());
        events.clear();
    }
    std::string_view Tree() { return Data().player && ValueOf(Data().player->id) == WREN ? "full" : "empty"; }

    Lines events;

private:
    struct Recorder : IEventListener<GameStateEventData>,
                      IEventListener<StopTutorialEventData>,
                      IEventListener<RefreshDataEventData>,
                      framework::WeakTarget {
        explicit Recorder(LifeCycleTests& t) : test(t) {
            framework::EventsHub& hub = test.locator->EventsHub();
            hub.Subscribe<GameStateEventData>(this);
            hub.Subscribe<StopTutorialEventData>(this);
            hub.Subscribe<RefreshDataEventData>(this);
        }
        void OnEvent(const GameStateEventData& event) override { Add(event.ToString().substr(7)); }
        void OnEvent(const StopTutorialEventData&) override { Add("StopTutorial"); }
        void OnEvent(const RefreshDataEventData&) override { Add("RefreshData"); }
        void Add(const std::string& what) { test.events.push_back(what + ", " + std::string(test.Tree())); }

        LifeCycleTests& test;
    };

    Recorder _recorder;
};

const Lines HARD_RESTART = {"SoftReloadStarted, full", "HardReloadFinished, full", "StopTutorial, full",
                            "Startup, empty"};

TEST_F(LifeCycleTests, AHardRestartEmptiesTheTreeBeforeTheStart) {
    LogInAsWren();
    game->Restart();
    ExpectEvents(HARD_RESTART);
    EXPECT_EQ(TakeTasks(), Lines());
    EXPECT_TRUE(Data().staticDataTimestamp->IsUpdateRequired());
}

TEST_F(LifeCycleTests, ARestartThatIsCutOffBeginsAgain) {
    const std::function<void()> interruptions[] = {
        [&] {
            NotifyPaused(true);
            NotifyPaused(false);
        },
        [&] {
            server.RefuseUpgrades(503);
            EXPECT_TRUE(Until([&] { return events.size() > 2; }));
            server.RefuseUpgrades(0);
        },
    };
    for (const auto& interrupt : interruptions) {
        LogInAsWren();
        game->Restart();
        interrupt();
        ExpectFullRestart();
    }
}

TEST_F(LifeCycleTests, WhatIsAskedOnTheWayToANewStartIsDropped) {
    LogInAsWren();
    game->Restart();
    bool isLost = false;
    Play().playerActions.CheckPlayerName("Nia", Play().Await({}, [&] { isLost = true; }));
    Play().gameActions.Start();
    ExpectEvents(HARD_RESTART);
    EXPECT_EQ(TakeTasks(), Lines());
    Play().gameActions.Start();
    Settle();
    EXPECT_TRUE(isLost);
}

TEST_F(LifeCycleTests, OnlyForceInit1Restarts) {
    LogInAsWren();
    server.SendRaw(R"({"forceinit": 2})");
    ASSERT_TRUE(Until([&] { return Data().forceInit != nullptr; }));
    ExpectEvents({});
    server.SendRaw(R"({"forceinit": 1})");
    ExpectEvents(HARD_RESTART);
}

TEST_F(LifeCycleTests, WhoComesBackIsLoggedInAgain) {
    LogInAsWren();
    NotifyPaused(true);
    server.SendRaw(R"({"version_latest": "9"})");
    ExpectEvents({});
    EXPECT_EQ(Data().versionLatest ? ValueOf(Data().versionLatest).value_or("") : "", "")
        << "there was no connection";
    NotifyPaused(false);
    // What a screen asks in the first frame may be about something that is over.
    int losses = 0;
    Play().battleActions.GetLineState(9001, 1, Play().Await({}, [&] { ++losses; }));
    ExpectEvents({"SoftReloadStarted, full", "SoftReloadFinished, full", "SoftReloadStarted, full",
                  "SoftReloadFinished, full", "RefreshData, full"});
    EXPECT_EQ(TakeTasks(), (Lines{"unlogged/nop", "logged/offer/getoffers", "logged/player/init",
                                  "logged/battle/getbattlesinfo", "logged/player/invitationgetlist"}));
    EXPECT_EQ(losses, 1);

    time.Advance(2);
    game->LocalData().token.Set("");
    NotifyPaused(true);
    NotifyPaused(false);
    ExpectEvents(HARD_RESTART);
}

TEST_F(LifeCycleTests, ABattleThatIsCalledOffDuringAPauseIsGone) {
    const auto happen = [this](const char* what) {
        server.With([=](server::World& world) { world.Happen(what, *world.FindPlayer(WREN)); });
    };
    const auto known = [this] {
        std::vector<std::int64_t> ids;
        for (const auto& battle : Data().battleLog->GetActiveBattles(11, Data().GetServerTime()))
            ids.push_back(battle->id);
        return ids;
    };
    happen("battleend");
    LogInAsWren();
    const std::vector<std::int64_t> before = known();
    ASSERT_EQ(before.size(), 1u);
    NotifyPaused(true);
    happen("seasonend");
    NotifyPaused(false);
    EXPECT_TRUE(Until([&] { return known().size() == 1 && known() != before; }));
}

/// A login that leaves out whatever can be asked for.
class BriefLoginTests : public GameFixture {
protected:
    BriefLoginTests() : GameFixture(server::GameServer::Habit::BriefLogin) { time.Advance(2); }

    static Lines KeysOf(const server::Json& map) {
        Lines keys;
        for (const auto& [key, value] : map.Members()) keys.emplace_back(key);
        std::ranges::sort(keys);
        return keys;
    }
    static Lines KeysOf(const auto& map) {
        Lines keys;
        for (const auto& [key, value] : map.Value()) keys.push_back(std::to_string(key));
        std::ranges::sort(keys);
        return keys;
    }
    void ExpectTruth() {
        constexpr std::int64_t GUILD = 11;
        const auto guild = Data().guilds ? Data().guilds->GetGuild(GUILD) : nullptr;
        ASSERT_TRUE(guild && guild->members && Data().gifts);
        server.With([&](server::World& world) {
            EXPECT_EQ(KeysOf(*guild->members),
                      KeysOf(server::At(world.Common(), {"guilds", std::to_string(GUILD), "members"})));
            EXPECT_EQ(KeysOf(*Data().gifts), KeysOf(server::At(world.FindPlayer(WREN)->own, {"gifts"})));
        });
    }
    void Happen(std::initializer_list<const char*> happenings) {
        server.With([&](server::World& world) {
            for (const char* const one : happenings) world.Happen(one, *world.FindPlayer(WREN));
        });
    }
};

TEST_F(BriefLoginTests, NewsAfterAReloadNeitherEmptiesAListNorKeepsWhatIsGone) {
    LogIn(WREN);
    ExpectTruth();
    locator->ApplicationController().NotifyApplicationPaused(true);
    Happen({"leave", "gift"});
    server.With([](server::World& world) {
        world.Change(*world.FindPlayer(WREN), server::Nested({"gifts", "301", "del"}, 1));
    });
    server.React("logged/player/getgifts", {.isHeld = true});
    locator->ApplicationController().NotifyApplicationPaused(false);
    ASSERT_TRUE(Until([this] { return std::ranges::count(server.Tasks(), "logged/player/getgifts") > 0; }));
    Happen({"levelup", "gift"});
    for (int i = 0; i < 50; ++i) Frame();
    EXPECT_GT(Data().gifts->Value().Count(), 3u);
    EXPECT_GT(Data().guilds->GetGuild(11)->members->Value().Count(), 3u);
    server.Behave();
    Settle();
    ExpectTruth();
}

TEST_F(BriefLoginTests, NewsOfTheFirstMomentsHideNoList) {
    using server::At;
    using server::Json;
    const auto count = [this](const std::string& task) { return std::ranges::count(server.Tasks(), task); };
    constexpr std::int64_t MEMBER = 0, DEPUTY = 1;
    const struct {
        /// This answer comes after the news.
        const char* moment;
        std::int64_t rank;
        /// The login tells of the gifts, but of nothing else.
        bool tellsGifts;
    } CASES[] = {{"logged/player/init", MEMBER, false},
                 {"logged/battle/getbattlesinfo", MEMBER, false},
                 {"logged/player/init", DEPUTY, false},
                 {"logged/battle/getbattlesinfo", DEPUTY, true}};
    LogIn(WREN);
    for (const auto& c : CASES) {
        SCOPED_TRACE(c.moment + std::string(c.rank == DEPUTY ? ", deputy" : ""));
        time.Advance(2);
        game->Restart();
        ASSERT_TRUE(Until([&] { return std::ranges::count(TakeStates(), model::GameState::Startup) > 0; }));
        TakeTasks();
        server.React(c.moment, {.isHeld = true});
        server.With([&](server::World& world) { world.Happen("promote", *world.FindPlayer(WREN), c.rank); });
        if (c.tellsGifts) {
            Json gifts;
            server.With([&](server::World& world) { gifts = At(world.FindPlayer(WREN)->own, {"gifts"}); });
            server.React("logged/player/init", {.more = Json::Object({{"gifts", gifts}})});
        }
        Play().gameActions.Start();
        ASSERT_TRUE(Until([&] { return count(c.moment) > 0; }));
        Happen({"talk", "gift", "levelup", "apply"});
        server.Behave();
        Settle();
        ExpectTruth();
        std::size_t messages = 0;
        std::size_t applications = 0;
        server.With([&](server::World& world) {
            for (const auto& [key, entry] : At(world.Common(), {"chat"}).Members())
                messages += world.ChatFor(*world.FindPlayer(WREN), entry).has_value();
            for (const auto& [id, application] : At(world.Common(), {"guild_applications"}).Members())
                applications += server::Value(application, "g") == 11;
        });
        EXPECT_EQ(Data().chat->Value().Count(), messages);
        if (c.rank == DEPUTY) EXPECT_EQ(Data().guildApplicationList->Value().Count(), applications);
        for (const char* const list : {"player/getgifts", "guild/getotherguild", "guild/getchat"})
            EXPECT_LE(count("logged/" + std::string(list)), 1) << list;
        EXPECT_LE(count("logged/guild/applicationsget"), c.rank);
    }
}

TEST_F(LifeCycleTests, PausesOfTheFirstFramesDontCount) {
    while (engine.GetClock().Frame() < 9) Frame();
    NotifyPaused(true);
    NotifyPaused(false);
    ExpectEvents({});
    NotifyPaused(true);
    NotifyPaused(false);
    ExpectEvents(
        {"SoftReloadStarted, empty", "HardReloadFinished, empty", "StopTutorial, empty", "Startup, empty"});
}

TEST_F(LifeCycleTests, ABuildThatIsTooOldFallsSilent) {
    LogInAsWren();
    server.SendRaw(R"({"version_required": "99.0"})");
    ExpectEvents({"UpdateRequired Error: 99.0, full"});
    Play().gameActions.SaveTutorialStep({});
    for (int i = 0; i < 50; ++i) Frame();
    EXPECT_EQ(TakeTasks(), Lines());
}

TEST_F(LifeCycleTests, AServerThatIsDownMeansMaintenance) {
    LogInAsWren();
    server.RefuseUpgrades(502);
    game->Reload();
    ExpectEvents({"SoftReloadStarted, full", "SoftReloadFinished, full", "Maintenance, full"});
    EXPECT_TRUE(Data().maintenanceOn->isServerDown);

    server.RefuseUpgrades(0);
    NotifyPaused(true);
    NotifyPaused(false);
    ExpectFullRestart();
    EXPECT_EQ(ValueOf(Data().maintenanceOn), 0);
}

}  // namespace
}  // namespace game
