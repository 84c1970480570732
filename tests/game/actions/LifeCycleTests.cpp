/*
 * Runs a whole game client against a scripted server and checks how a session ends and begins
 * again: restarts, pauses, lost connections, refused requests and maintenance. One fixture records
 * events as text together with the state of the player tree at that moment, so tests can compare
 * both the order of events and when the tree is emptied. The other uses a server with a brief
 * login reply and compares the lists that the client ends up with against the server's world.
 * Tests change that world or override replies first, then trigger a pause, restart or start, and
 * then let the game settle before comparing.
 */
#include "game/model/BattleLog.h"
#include "game/model/Chat.h"
#include "game/model/ControlNodes.h"
#include "game/model/Gifts.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/League.h"
#include "game/network/DataParser.h"
#include "tests/game/actions/GameFixture.h"

namespace game {
namespace {

using framework::IEventListener;
using framework::Lines;
using model::GameState;
using model::GameStateEventData;
using model::RefreshDataEventData;
using model::StopTutorialEventData;

// Tests based on this class check event sequences. Each recorded line depends on `TreeState`, so
// the same event gives a different line before and after the player's data is cleared.
class GameLifeCycleTests : public GameFixture {
protected:
    // The recorder receives `*this` while the fixture is still being constructed. That works
    // because it uses only the base class's locator at this point and keeps a reference for later.
    GameLifeCycleTests() : _recorder(*this) { time.Advance(2); }

    /// Runs frames until all of these events have arrived, and then until the game is idle.
    void ExpectEvents(const Lines& expected) {
        // Reaching the expected number is not enough: the frames run by `Settle` let surplus
        // events arrive, and these make the comparison fail. For an empty list the condition holds
        // at once, so `Settle` alone gives unwanted events their chance to appear.
        EXPECT_TRUE(Until([&] { return events.size() >= expected.size(); }));
        Settle();
        // The exchange leaves `events` empty, so the next expectation in the same test sees only
        // what happens after this one.
        EXPECT_EQ(std::exchange(events, {}), expected);
    }
    // Discards the events of the login itself, so that a test's expectations begin with what it
    // does next.
    void LogInAsWren() {
        LogIn(WREN);
        time.Advance(2);
        events.clear();
    }
    void NotifyPaused(bool isPaused) { locator->ApplicationController().NotifyApplicationPaused(isPaused); }
    /// Expects the game to start over with an empty tree, without finishing a reload of the old one. It
    /// doesn't matter which other events come before.
    void ExpectFullRestart() {
        // "Startup, empty" can only be recorded if the player is already gone when the event is
        // delivered, so this one line proves both the restart and the cleared tree.
        EXPECT_TRUE(Until([&] { return std::ranges::find(events, "Startup, empty") != events.end(); }));
        EXPECT_EQ(std::ranges::find(events, "SoftReloadFinished, full"), events.end());
        events.clear();
    }
    // Compares the id and not just the pointer, so a tree that holds a different player also
    // counts as "empty".
    std::string_view TreeState() {
        return Data().player && ValueOf(Data().player->id) == WREN ? "full" : "empty";
    }

    // One line per event in order of arrival, such as "Startup, empty". The recorder appends to it
    // and the expectations empty it.
    Lines events;

private:
    struct Recorder : IEventListener<GameStateEventData>,
                      IEventListener<StopTutorialEventData>,
                      IEventListener<RefreshDataEventData>,
                      framework::WeakTarget {
        explicit Recorder(GameLifeCycleTests& t) : test(t) {
            framework::EventsHub& hub = test.locator->EventsHub();
            hub.Subscribe<GameStateEventData>(this);
            hub.Subscribe<StopTutorialEventData>(this);
            hub.Subscribe<RefreshDataEventData>(this);
        }
        // Cuts off the first seven characters of the event's text and keeps the rest, including
        // details such as the version in "UpdateRequired Error: 99.0". `substr` would throw if the
        // text were shorter than that.
        void OnEvent(const GameStateEventData& event) override { Add(event.ToString().substr(7)); }
        void OnEvent(const StopTutorialEventData&) override { Add("StopTutorial"); }
        void OnEvent(const RefreshDataEventData&) override { Add("RefreshData"); }
        // The tree is examined during delivery, not when the test compares. Otherwise, every event
        // of a restart would be recorded with the state after it.
        void Add(const std::string& what) {
            test.events.push_back(what + ", " + std::string(test.TreeState()));
        }

        GameLifeCycleTests& test;
    };

    // Must stay declared after `events`: members are constructed in order of declaration, and the
    // recorder writes to that list from the moment it has subscribed.
    Recorder _recorder;
};

// The tree stays full through the first three events and is empty only at the last. Listeners to
// the earlier events can therefore still read the old player.
const Lines HARD_RESTART = {"SoftReloadStarted, full", "HardReloadFinished, full", "StopTutorial, full",
                            "Startup, empty"};

TEST_F(GameLifeCycleTests, RestartClearsTheTreeBeforeStartup) {
    LogInAsWren();
    game->Restart();
    ExpectEvents(HARD_RESTART);
    // A restart sends nothing by itself. Requests begin only when something calls `Start`, as the
    // other tests do explicitly.
    EXPECT_EQ(TakeTasks(), Lines());
    EXPECT_TRUE(Data().staticDataTimestamp->IsUpdateRequired());
}

// Both interruptions hit a restart that has begun but not finished. `ExpectFullRestart` is used
// because the number of events before the final startup may vary, while a finished soft reload
// would mean that the old tree survived.
TEST_F(GameLifeCycleTests, InterruptedRestartBeginsAgain) {
    const std::function<void()> interruptions[] = {
        [&] {
            NotifyPaused(true);
            NotifyPaused(false);
        },
        [&] {
            server.RefuseUpgrades(503);
            // Connections are refused until a third event has arrived, so the refusal covers the
            // first part of the restart. Only then may the game connect again.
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

TEST_F(GameLifeCycleTests, RequestsMadeDuringARestartAreDropped) {
    LogInAsWren();
    game->Restart();
    bool isLost = false;
    // The third argument of `Await` reports that the request was lost. Without it, a dropped
    // request would look just like one that is still waiting for its reply.
    Play().playerActions.CheckPlayerName("Nia", Play().Await({}, [&] { isLost = true; }));
    Play().gameActions.Start();
    ExpectEvents(HARD_RESTART);
    // Neither the name check nor the start made during the restart has reached the server, not
    // even after the restart has finished.
    EXPECT_EQ(TakeTasks(), Lines());
    Play().gameActions.Start();
    Settle();
    EXPECT_TRUE(isLost);
}

TEST_F(GameLifeCycleTests, ForceInitRestartsOnlyIfItIs1) {
    LogInAsWren();
    server.SendRaw(R"({"forceinit": 2})");
    // Waits until the value is in the tree. Without this, the check for no events could pass
    // simply because the message had not arrived yet.
    ASSERT_TRUE(Until([&] { return Data().forceInit != nullptr; }));
    ExpectEvents({});
    server.SendRaw(R"({"forceinit": 1})");
    ExpectEvents(HARD_RESTART);
}

// A pause with a valid token reloads softly, so the tree is full at each event and the old data
// stays visible until the new login. With an empty token, the same pause ends in a hard restart,
// because there is nothing to log in with.
TEST_F(GameLifeCycleTests, PlayerIsLoggedInAgainAfterAPause) {
    LogInAsWren();
    NotifyPaused(true);
    server.SendRaw(R"({"version_latest": "9"})");
    ExpectEvents({});
    EXPECT_EQ(Data().versionLatest ? ValueOf(Data().versionLatest).value_or("") : "", "")
        << "there was no connection";
    NotifyPaused(false);
    // The game drops requests that screens make before it has connected again, because they may be about
    // something that is over.
    int losses = 0;
    Play().battleActions.GetLineState(9001, 1, Play().Await({}, [&] { ++losses; }));
    ExpectEvents({"SoftReloadStarted, full", "SoftReloadFinished, full", "SoftReloadStarted, full",
                  "SoftReloadFinished, full", "RefreshData, full"});
    // The line state request is not in this list, which shows that it was dropped before sending.
    // Static data isn't requested either; only the connection check and the login requests are.
    EXPECT_EQ(TakeTasks(), (Lines{"unlogged/nop", "logged/offer/getoffers", "logged/player/init",
                                  "logged/battle/getbattlesinfo", "logged/player/invitationgetlist"}));
    // Exactly one report: the loss must not be announced again by the second of the two reloads.
    EXPECT_EQ(losses, 1);

    time.Advance(2);
    game->LocalData().token.Set("");
    NotifyPaused(true);
    NotifyPaused(false);
    ExpectEvents(HARD_RESTART);
}

TEST_F(GameLifeCycleTests, BattleCancelledDuringAPauseIsRemoved) {
    const auto happen = [this](const char* what) {
        server.With([=](server::World& world) { world.Happen(what, *world.FindPlayer(WREN)); });
    };
    // Returns ids instead of a count, because one battle replaces another in this test and the
    // count is 1 both before and after.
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
    // Asks for exactly one battle with a different id. If the cancelled battle were kept beside
    // the new one, the size would be 2 and the wait would fail.
    EXPECT_TRUE(Until([&] { return known().size() == 1 && known() != before; }));
}

/// The server's response to a login leaves out data that other requests can get.
class BriefLoginTests : public GameFixture {
protected:
    BriefLoginTests() : GameFixture(server::GameServer::ResponseStyle::BriefLogin) { time.Advance(2); }

    static Lines KeysOf(const server::Json& map) {
        Lines keys;
        for (const auto& [key, value] : map.Members()) keys.emplace_back(key);
        std::ranges::sort(keys);
        return keys;
    }
    // Turns numeric keys into text before sorting, because the server's JSON has text keys. Both
    // sides are then in the same order, in which "10" comes before "9"; sorting numbers here would
    // put 9 first and make equal sets look different.
    static Lines KeysOf(const auto& map) {
        Lines keys;
        for (const auto& [key, value] : map.Value()) keys.push_back(std::to_string(key));
        std::ranges::sort(keys);
        return keys;
    }
    // Compares which entries exist, not what they contain. A failed `ASSERT_TRUE` leaves only this
    // helper, and the calling test goes on.
    void ExpectListsAsOnServer() {
        constexpr std::int64_t GUILD = 11;
        const auto guild = Data().guilds ? Data().guilds->GetGuild(GUILD) : nullptr;
        ASSERT_TRUE(guild && guild->members && Data().gifts);
        server.With([&](server::World& world) {
            EXPECT_EQ(KeysOf(*guild->members),
                      KeysOf(server::At(world.Common(), {"guilds", std::to_string(GUILD), "members"})));
            EXPECT_EQ(KeysOf(*Data().gifts), KeysOf(server::At(world.FindPlayer(WREN)->own, {"gifts"})));
        });
    }
    void ExpectWholeChat() {
        std::size_t messages = 0;
        server.With([&](server::World& world) {
            // Counts only the entries for which the server has a version for this player, since
            // entries without one are not expected in the client's chat.
            for (const auto& [key, entry] : server::At(world.Common(), {"chat"}).Members())
                messages += world.ChatFor(*world.FindPlayer(WREN), entry).has_value();
        });
        EXPECT_EQ(Data().chat->Value().Count(), messages);
    }
    void ExpectAllApplications() {
        std::size_t applications = 0;
        server.With([&](server::World& world) {
            for (const auto& [id, application] : server::At(world.Common(), {"guild_applications"}).Members())
                applications += server::Value(application, "g") == 11;
        });
        EXPECT_EQ(Data().guildApplicationList->Value().Count(), applications);
    }
    void Happen(std::initializer_list<const char*> happenings) {
        server.With([&](server::World& world) {
            for (const char* const one : happenings) world.Happen(one, *world.FindPlayer(WREN));
        });
    }
    // Stops between the restart and the login, so that a test can override replies and change the
    // world before it calls `Start`. Emptying the task list at the end makes later counts cover
    // this start only.
    void BeginStart() {
        time.Advance(2);
        game->Restart();
        ASSERT_TRUE(Until([&] { return std::ranges::count(TakeStates(), GameState::Startup) > 0; }));
        TakeTasks();
    }
};

TEST_F(BriefLoginTests, ListsAreCorrectDespiteUpdatesAfterAReload) {
    LogIn(WREN);
    ExpectListsAsOnServer();
    // Loads the league table before the pause, so that the changed position checked at the end
    // tests the refresh of data that the client already had.
    Play().seasonActions.GetLeagueStats();
    Settle();
    // The changes that follow happen while the game is paused. No update message can bring them,
    // so the client has to notice them after it has reconnected, including the deletion of gift
    // 301.
    locator->ApplicationController().NotifyApplicationPaused(true);
    Happen({"leave", "gift"});
    server.With([](server::World& world) {
        world.Change(*world.FindPlayer(WREN), server::Nested({"gifts", "301", "del"}, 1));
        world.Change(server::Nested({"league_stats", "11", "position"}, 77), server::World::Everybody);
    });
    // Holding the gifts reply creates the critical order: the next updates reach the client after
    // it has asked for the list but before the answer is there.
    server.OverrideResponse("logged/player/getgifts", {.isHeld = true});
    locator->ApplicationController().NotifyApplicationPaused(false);
    ASSERT_TRUE(Until([this] { return std::ranges::count(server.Tasks(), "logged/player/getgifts") > 0; }));
    Happen({"levelup", "gift"});
    // Runs a fixed number of frames because the held reply is still outstanding. The lists are
    // examined in this intermediate state, where they must not have shrunk to the few entries that
    // the updates brought.
    for (int i = 0; i < 50; ++i) Frame();
    EXPECT_GT(Data().gifts->Value().Count(), 3u);
    EXPECT_GT(Data().guilds->GetGuild(11)->members->Value().Count(), 3u);
    server.RespondNormally();
    Settle();
    ExpectListsAsOnServer();
    EXPECT_EQ(Data().leagueStats->GetGuildPlace(11), 77);
}

TEST_F(BriefLoginTests, ListsAreCompleteDespiteUpdatesDuringTheLogin) {
    using server::At;
    using server::Json;
    const auto count = [this](const std::string& task) { return std::ranges::count(server.Tasks(), task); };
    // The ranks also serve as the highest permitted number of application requests at the end of
    // the loop: 0 for a member, who must not ask at all, and 1 for a deputy.
    constexpr std::int64_t MEMBER = 0, DEPUTY = 1;
    const struct {
        /// The request whose response arrives after the updates.
        const char* moment;
        std::int64_t rank;
        /// Whether the login's response contains the gifts. It always leaves out the members, the chat and
        /// the applications.
        bool containsGifts;
    } CASES[] = {{"logged/player/init", MEMBER, false},
                 {"logged/battle/getbattlesinfo", MEMBER, false},
                 {"logged/player/init", DEPUTY, false},
                 {"logged/battle/getbattlesinfo", DEPUTY, true}};
    LogIn(WREN);
    for (const auto& c : CASES) {
        SCOPED_TRACE(c.moment + std::string(c.rank == DEPUTY ? ", deputy" : ""));
        BeginStart();
        server.OverrideResponse(c.moment, {.isHeld = true});
        // The rank is set after the restart and before the start, so the login already sees it.
        server.With([&](server::World& world) { world.Happen("promote", *world.FindPlayer(WREN), c.rank); });
        if (c.containsGifts) {
            Json gifts;
            // Copies the gifts before the next gift happens. The list in the login's reply is
            // therefore complete but older than the update, and the client has to combine the two.
            server.With([&](server::World& world) { gifts = At(world.FindPlayer(WREN)->own, {"gifts"}); });
            server.OverrideResponse("logged/player/init", {.more = Json::Object({{"gifts", gifts}})});
        }
        Play().gameActions.Start();
        ASSERT_TRUE(Until([&] { return count(c.moment) > 0; }));
        // These updates arrive while the reply chosen by `moment` is held, so lists that are
        // requested or delivered around the login must neither lose the new entries nor hide the
        // older ones.
        Happen({"talk", "gift", "levelup", "apply"});
        server.RespondNormally();
        Settle();
        ExpectListsAsOnServer();
        ExpectWholeChat();
        if (c.rank == DEPUTY) ExpectAllApplications();
        // Correct lists alone would not be enough, as the client could get them by asking
        // repeatedly. Each list may be requested at most once per login.
        for (const char* const list : {"player/getgifts", "guild/getotherguild", "guild/getchat"})
            EXPECT_LE(count("logged/" + std::string(list)), 1) << list;
        EXPECT_LE(count("logged/guild/applicationsget"), c.rank);
    }
}

// Sends the login's reply in hand-made pieces to check how the client tells a whole list from a
// single new entry. Whole lists need no further request, wherever they stand in the frame. After
// news, each list must still be requested, or the client would show one entry as if it were
// everything.
TEST_F(BriefLoginTests, ListsAreRequestedUnlessTheyArriveWithThePlayer) {
    using server::Json;
    constexpr const char* LOGIN = "logged/player/init";
    const server::Path MASTER = {"guilds", "11", "members", "1001"};
    LogIn(WREN);
    // Each list needs at least one entry, because the news below takes the first member of each.
    // Two applications also make a single piece of news differ from the whole list.
    Happen({"talk", "gift", "apply", "apply"});
    server.With([](server::World& world) { world.Happen("promote", *world.FindPlayer(WREN), 2); });
    const struct {
        const char* name;
        /// The updates of one frame, with their parts: "status" is the request's id, "lists" are all lists in
        /// full, and "news" is a single entry of each list.
        std::vector<const char*> updates;
        bool isWhole;
    } CASES[] = {
        {"in the reply", {"status+player+lists"}, true},
        {"before it", {"player+lists", "status"}, true},
        {"after it", {"status", "player+lists"}, true},
        {"in the reply, after energy", {"energy", "status+player+lists"}, true},
        {"news before the reply", {"news", "status+player"}, false},
        {"news after the reply", {"status+player", "news"}, false},
        {"news before the data", {"news", "player", "status"}, false},
        {"news after the data", {"player", "news", "status"}, false},
        {"news before late data", {"status", "news", "player"}, false},
        {"news after late data", {"status", "player", "news"}, false},
        {"news with energy before", {"energy+news", "status+player"}, false},
        {"news with energy after", {"status+player", "energy+news"}, false},
    };
    for (const auto& c : CASES) {
        SCOPED_TRACE(c.name);
        BeginStart();
        // The server records the login request but doesn't answer it, so the only reply is the one
        // put together below.
        server.OverrideResponse(LOGIN, {.isSilent = true});
        Play().gameActions.Start();
        ASSERT_TRUE(Until([&] { return std::ranges::count(server.Tasks(), LOGIN) > 0; }));
        Json answer;
        // Takes the newest request as the login, which relies on `Until` returning as soon as that
        // request shows up. `Answer` then builds the full reply from which the parts are cut.
        server.With([&, request = server.Requests().back()](server::World& world) {
            answer = world.Answer(request);
        });
        std::string frame;
        for (const std::string_view parts : c.updates) {
            // A plain substring search is enough, since none of the part names contains another.
            // For "status+player", it finds "status" and "player" but not "lists" or "news".
            const auto has = [parts](std::string_view part) { return parts.find(part) != parts.npos; };
            Json update = Json::Object();
            if (has("status")) update.Set("req_id", server::At(answer, {"req_id"}));
            if (has("player")) update.Set("player", server::At(answer, {"player"}));
            // Energy is a player update that isn't the login's data, so the client must not
            // mistake it for the awaited player. It would overwrite a "player" part of the same
            // update; none of the cases combines the two.
            if (has("energy")) update.Set("player", Json::Object({{"en", 7}}));
            for (const char* const list : {"gifts", "chat", "guild_applications"})
                if (has("news"))
                    update.Set(list, Json::Object({server::At(answer, {list}).Members().front()}));
            // Adds one member below guild 11 and leaves the other members out. The update then
            // looks like ordinary guild news and not like the member list.
            if (has("news")) server::Merge(update, server::Nested(MASTER, server::At(answer, MASTER)));
            for (const char* const list : {"gifts", "chat", "guild_applications", "guilds"})
                if (has("lists")) update.Set(list, server::At(answer, {list}));
            // The separator ends each update, and all updates go out in a single send. For
            // {"news", "status+player"}, the frame holds one entry per list first and then the
            // request's id with the player.
            frame += update.Write() + std::string(DataParser::SEPARATOR);
        }
        server.SendRaw(frame);
        ASSERT_TRUE(Until([this] { return game->NetworkClient().IsPlayerLoggedIn(); }));
        Settle();
        ExpectListsAsOnServer();
        ExpectWholeChat();
        ExpectAllApplications();
        const framework::Lines tasks = TakeTasks();
        for (const char* const task :
             {"player/getgifts", "guild/getchat", "guild/getotherguild", "guild/applicationsget"})
            EXPECT_EQ(std::ranges::count(tasks, "logged/" + std::string(task)), c.isWhole ? 0 : 1) << task;
    }
}

// Refuses each request of a login in turn and checks both sides of the 30-second limit: after 28
// seconds nothing is repeated, and after 2 more the request is sent again and its data arrives.
TEST_F(BriefLoginTests, RefusedLoginRequestIsRepeatedAfterHalfAMinute) {
    const auto has = [](const auto& list) { return list && list->Value().Count() > 0; };
    const struct {
        std::string task;
        std::function<bool()> isThere;
    } CASES[] = {
        {"logged/offer/getoffers", [&] { return has(Data().offers); }},
        {"logged/player/invitationgetlist",
         [&] { return Data().guildInvitationList && !Data().guildInvitationList->Value().empty(); }},
        {"unlogged/getpreconfig", [&] { return Data().setup && ValueOf(Data().setup->energyLimit) > 0; }},
        {"logged/player/getgifts", [&] { return has(Data().gifts); }},
        {"logged/guild/getchat", [&] { return has(Data().chat); }},
        {"logged/guild/getotherguild",
         [&] {
             const auto guild = Data().guilds ? Data().guilds->GetGuild(11) : nullptr;
             return guild && has(guild->members);
         }},
        {"logged/guild/applicationsget", [&] { return has(Data().guildApplicationList); }},
    };
    LogIn(WREN);
    Happen({"apply", "invite"});
    server.With([](server::World& world) { world.Happen("promote", *world.FindPlayer(WREN), 2); });
    for (const auto& [task, isThere] : CASES) {
        SCOPED_TRACE(task);
        BeginStart();
        server.OverrideResponse(task, {.error = "not now"});
        Play().gameActions.Start();
        Settle();
        const auto count = [&] { return std::ranges::count(server.Tasks(), task); };
        // With other response styles, the login's response already contains the data.
        const auto refused = count();
        EXPECT_TRUE(refused == 1 || isThere());
        time.Advance(28);
        Settle();
        EXPECT_EQ(count(), refused);
        time.Advance(2);
        Settle();
        EXPECT_EQ(count(), 2 * refused);
        EXPECT_TRUE(isThere());
        server.RespondNormally();
    }
}

TEST_F(GameLifeCycleTests, RefusedRequestIsRepeatedLessOftenUntilTheNextLogin) {
    const std::string task = "logged/offer/getoffers";
    const auto count = [&] { return std::ranges::count(server.Tasks(), task); };
    // Moves in four steps of 31 seconds, 124 in all, and settles after each. One single jump would
    // give the game only one moment at which to notice that a repeat is due.
    const auto waitTwoMinutes = [this] {
        for (int i = 0; i < 4; ++i) {
            time.Advance(31);
            Settle();
        }
    };
    // Three ways to log in again: reconnecting after a pause, a restart followed by a start, and a
    // plain start. Each of them has to end the earlier series of repeats.
    const std::function<void()> logins[] = {
        [this] {
            NotifyPaused(true);
            NotifyPaused(false);
        },
        [this] {
            game->Restart();
            ASSERT_TRUE(Until([&] { return std::ranges::count(TakeStates(), GameState::Startup) > 0; }));
            Play().gameActions.Start();
        },
        [this] { Play().gameActions.Start(); },
    };
    for (const auto& logIn : logins) {
        SCOPED_TRACE(&logIn - logins);
        server.OverrideResponse(task, {.error = "not now", .times = server::GameServer::ALWAYS});
        LogInAsWren();
        waitTwoMinutes();
        // The clock stands at 33, 64, 95 and 126 seconds after the login, counting the 2 from
        // `LogInAsWren`. Repeats are thus sent at 33 and at 95, the first step that is 60 seconds
        // later.
        EXPECT_EQ(count(), 2) << "after 30 seconds, and again 60 seconds later";
        server.RespondNormally();
        TakeTasks();
        logIn();
        Settle();
        waitTwoMinutes();
        // Only the new login's own request is counted. A second one would mean that a repeat
        // planned before this login was still carried out.
        EXPECT_EQ(count(), 1);
    }
}

TEST_F(GameLifeCycleTests, PausesDuringTheFirstFramesAreIgnored) {
    while (engine.GetClock().Frame() < 9) Frame();
    NotifyPaused(true);
    NotifyPaused(false);
    // Settling here also runs the game past its first frames, which is why the same pause has an
    // effect the second time. No player has logged in, so the tree is empty throughout.
    ExpectEvents({});
    NotifyPaused(true);
    NotifyPaused(false);
    ExpectEvents(
        {"SoftReloadStarted, empty", "HardReloadFinished, empty", "StopTutorial, empty", "Startup, empty"});
}

TEST_F(GameLifeCycleTests, OutdatedBuildStopsCommunicating) {
    LogInAsWren();
    server.SendRaw(R"({"version_required": "99.0"})");
    ExpectEvents({"UpdateRequired Error: 99.0, full"});
    Play().gameActions.SaveTutorialStep({});
    // Gives the tutorial request time to go out, so that the empty task list shows that it is held
    // back and not merely late.
    for (int i = 0; i < 50; ++i) Frame();
    EXPECT_EQ(TakeTasks(), Lines());
}

// The game keeps the player's data when the server is down and reports maintenance after the
// reload. Once the server accepts connections, a pause leads to a full restart instead of a soft
// reload, which also resets the maintenance value to 0.
TEST_F(GameLifeCycleTests, ServerThatIsDownCountsAsMaintenance) {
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
