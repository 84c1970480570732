/*
 * Checks what a start of the game sends to the server and which states it reports. A start first
 * sends "nop", then fetches static data if that is out of date, and then either asks for a new
 * player or logs in with the stored token. The tests steer this path with overridden replies and
 * with actions that run before the login, and they compare the recorded tasks and states.
 * `TakeTasks` and `TakeStates` also empty their lists, so each comparison covers only what
 * happened since the previous one.
 */
#include "game/model/ControlNodes.h"
#include "tests/game/actions/GameFixture.h"

namespace game {
namespace {

using framework::Lines;
using model::GameState;
using States = std::vector<GameState>;

class StartActionTests : public GameFixture {};

TEST_F(StartActionTests, NewPlayerIsCreatedAndLoggedIn) {
    Play().gameActions.Start();
    // Without a token, the start ends in this state and sends no login. The player has to be
    // created by a separate call.
    ASSERT_TRUE(Until([&] { return TakeStates() == States{GameState::CreatePlayer}; }));
    EXPECT_EQ(TakeTasks(), (Lines{"unlogged/nop", "unlogged/getstaticdata"}));

    server.OverrideResponse("unlogged/createplayer", {.error = "not now"});
    EXPECT_TRUE(Play().playerActions.CreatePlayer());
    Settle();
    EXPECT_EQ(TakeTasks(), (Lines{"unlogged/createplayer"}));
    // A token that appears after the refused creation must not be mistaken for the result of that
    // creation.
    game->LocalData().token.Set("another way");
    Settle();
    EXPECT_EQ(TakeTasks(), Lines{}) << "after a failed creation, a token does not start a login";
    // Removes the token again, so that the second creation begins under the same conditions as the
    // first.
    game->LocalData().token.Set("");
    TakeStates();

    EXPECT_TRUE(Play().playerActions.CreatePlayer());
    ASSERT_TRUE(Until([&] { return TakeStates() == States{GameState::PlayerLoggedIn}; }));
    Settle();
    // The successful creation leads to a login by itself, without another call of `Start`. Static
    // data was loaded before the creation and isn't requested again.
    EXPECT_EQ(TakeTasks(), (Lines{"unlogged/createplayer", "unlogged/nop", "logged/offer/getoffers",
                                  "logged/player/init", "logged/player/invitationgetlist"}));
    EXPECT_FALSE(Play().playerActions.CreatePlayer()) << "a player exists now";
}

TEST_F(StartActionTests, AccountOfANewPlayerIsLinkedEvenIfTheConnectionIsLost) {
    constexpr const char* LINK = "logged/player/setplatformid";
    // Somebody else has played on this device before.
    game->LocalData().playerId.Set(WREN);
    // The connection breaks on the first attempt to link the account, after the player has been
    // created. The link must be remembered across the restart that follows.
    server.OverrideResponse(LINK, {.isHangingUp = true});
    Settle();
    time.Advance(2);
    EXPECT_TRUE(Play().playerActions.CreatePlayer({.googlePlayId = "17"}));
    ASSERT_TRUE(Until([&] { return std::ranges::count(TakeStates(), GameState::Startup) > 0; }));
    // After a restart, the loading screen calls this.
    Play().gameActions.Start();
    Settle();
    EXPECT_EQ(TakeStates(), States{GameState::PlayerLoggedIn});
    const Lines tasks = TakeTasks();
    // One attempt was cut off and one came after the restart. The login itself must happen only
    // once, with the new player and not with the id left on the device.
    EXPECT_EQ(std::ranges::count(tasks, LINK), 2);
    EXPECT_EQ(std::ranges::count(tasks, "logged/player/init"), 1);
    server.With([&](server::World& world) {
        EXPECT_TRUE(world.FindPlayer(ValueOf(Data().player->id))->outsideAccounts.contains("google:17"));
    });
}

TEST_F(StartActionTests, KnownPlayerLogsInAndLoadsStaticDataOnlyIfChanged) {
    std::string token;
    server.With([&](server::World& world) { token = world.FindPlayer(WREN)->token; });
    game->LocalData().token.Set(token);
    bool isFinished = false;
    // Passing no event makes the start report the usual state. The callback shows that the start
    // has run to its end.
    Play().gameActions.Start(nullptr, [&] { isFinished = true; });
    Settle();
    EXPECT_TRUE(isFinished);
    EXPECT_EQ(TakeStates(), States{GameState::PlayerLoggedIn});
    const Lines login = {"logged/offer/getoffers", "logged/player/init", "logged/battle/getbattlesinfo",
                         "logged/player/invitationgetlist"};
    Lines expected = {"unlogged/nop", "unlogged/getstaticdata"};
    expected.insert(expected.end(), login.begin(), login.end());
    EXPECT_EQ(server.Tasks(), expected);
    // Finds the login by counting from the end, where the four login tasks stand with
    // "logged/player/init" third from last. With 6 expected tasks this is index 3, and with 5,
    // after static data is no longer needed, it is index 2.
    const auto reportsLaunch = [&] {
        return server::At(server.Requests().at(expected.size() - 3), {"applaunch"});
    };
    EXPECT_EQ(reportsLaunch(), framework::Json("normal"));
    // Emptied so that the positions used by `reportsLaunch` start from zero for the second start.
    TakeTasks();

    Play().gameActions.Start(std::make_shared<model::PlayerLoggedInEventData>());
    Settle();
    EXPECT_EQ(TakeStates(), States{}) << "the caller's own event replaces the state";
    expected = {"unlogged/nop"};
    expected.insert(expected.end(), login.begin(), login.end());
    EXPECT_EQ(server.Tasks(), expected);
    // Only the first login after the launch carries this value; the second start belongs to the
    // same run of the game.
    EXPECT_TRUE(reportsLaunch().IsNull());
}

TEST_F(StartActionTests, LoginWaitsForActionsThatRunBeforeIt) {
    LogIn(WREN);
    Callback proceed;
    // Keeps the continuation instead of calling it, which leaves the start waiting right before
    // its login until the test decides to go on.
    Play().serverActions.AddBeforeLogin([&](Callback next) { proceed = std::move(next); });
    Play().gameActions.Start();
    Settle();
    EXPECT_EQ(TakeTasks(), Lines{"unlogged/nop"});
    proceed();
    Settle();
    // These are the four login requests. The "nop" was sent earlier and has already been taken.
    EXPECT_EQ(TakeTasks().size(), 4u);
}

TEST_F(StartActionTests, OnlyTheLastOfSeveralStartsLogsIn) {
    LogIn(WREN);
    std::vector<Callback> waiting;
    Play().serverActions.AddBeforeLogin([&](Callback next) { waiting.push_back(std::move(next)); });
    const auto goOn = [&] {
        // Moves the callbacks out before running them, so that an action added while one of them
        // runs cannot change the vector being iterated.
        for (const Callback& proceed : std::exchange(waiting, {})) proceed();
        Settle();
        return std::ranges::count(TakeTasks(), "logged/player/init");
    };
    for (int i = 0; i < 2; ++i) Play().gameActions.Start();
    Settle();
    ASSERT_EQ(waiting.size(), 2u);
    // Both starts are allowed to continue, but the first has been superseded by the second and
    // sends nothing.
    EXPECT_EQ(goOn(), 1);

    Play().gameActions.Start();
    Settle();
    time.Advance(2);
    TakeStates();
    game->Restart();
    ASSERT_TRUE(Until([&] { return std::ranges::count(TakeStates(), GameState::Startup) > 0; }));
    // The waiting start belongs to the time before the restart. Its continuation still exists and
    // is called, yet it must not log in.
    EXPECT_EQ(goOn(), 0) << "a restart ignores earlier starts";
}

TEST_F(StartActionTests, SecondStartDuringALoginDoesNotLogInAgain) {
    // The held reply keeps the first login unfinished, so the second start falls into the middle
    // of it.
    server.OverrideResponse("logged/player/init", {.isHeld = true});
    server.With([&](server::World& world) { game->LocalData().token.Set(world.FindPlayer(WREN)->token); });
    const auto logins = [this] { return std::ranges::count(server.Tasks(), "logged/player/init"); };
    Play().gameActions.Start();
    ASSERT_TRUE(Until([&] { return logins() == 1; }));
    Play().gameActions.Start();
    server.RespondNormally();
    Settle();
    EXPECT_EQ(logins(), 1);
    EXPECT_EQ(TakeStates(), States{GameState::PlayerLoggedIn});
}

TEST_F(StartActionTests, FirstLoginWaitsForThePlayersData) {
    server.OverrideResponse("logged/player/init", {.isSilent = true});
    server.With([&](server::World& world) { game->LocalData().token.Set(world.FindPlayer(WREN)->token); });
    Play().gameActions.Start();
    const auto isLoginSent = [this] { return server.Tasks().back() == "logged/player/init"; };
    // The check for emptiness has to come first, because `back()` must not be called on an empty
    // list.
    ASSERT_TRUE(Until([&] { return !server.Tasks().empty() && isLoginSent(); }));
    const framework::Json id = server::At(server.Requests().back(), {"req_id"});
    // Acknowledges the login by its id alone, without a player. The client knows no player yet, so
    // this reply must not count as a finished login.
    server.SendRaw(framework::Json::Object({{"req_id", id}}).Write());
    // Unless the machine is very busy, this is longer than the game waits for the data of a player whom it
    // already knows.
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(1500);
    // Measures real time, unlike the tests that advance the fixture's clock. The result is
    // ignored, since the call only keeps frames running for 1.5 seconds.
    Until([&] { return std::chrono::steady_clock::now() > end; });
    EXPECT_EQ(TakeStates(), States{});
    // The player's data completes the login even though it comes later and in a message without
    // the request's id.
    server.SendRaw(R"({"player": {"id": 1001, "guild": 11}})");
    EXPECT_TRUE(Until([this] { return TakeStates() == States{GameState::PlayerLoggedIn}; }));
}

// The reply contains just one part of the static data. It must still mark the data as up to date;
// otherwise, each start would request it again.
TEST_F(StartActionTests, StaticDataIsUpToDateAfterAPartialUpdate) {
    LogIn(WREN);
    server.OverrideResponse("unlogged/getstaticdata",
                            {.isBare = true, .more = framework::Json::Parse(R"({"static_bossevents": []})")});
    server.With([](server::World& world) {
        world.Change(framework::Json::Parse(R"({"staticdata_ts": "8"})"), server::World::Everybody);
    });
    // Waits for the announced timestamp, since a start made before it arrived would see no reason
    // to load static data.
    ASSERT_TRUE(Until([this] { return Data().staticDataTimestamp->IsUpdateRequired(); }));
    Play().gameActions.Start();
    Settle();
    EXPECT_EQ(std::ranges::count(TakeTasks(), "unlogged/getstaticdata"), 1);
    EXPECT_FALSE(Data().staticDataTimestamp->IsUpdateRequired());
}

// Without static data the start must go no further: the error is reported as a critical state, and
// neither a login nor a creation follows.
TEST_F(StartActionTests, StartStopsIfTheServerRefusesStaticData) {
    server.OverrideResponse("unlogged/getstaticdata", {.error = "broken"});
    Play().gameActions.Start();
    Settle();
    EXPECT_EQ(TakeTasks(), (Lines{"unlogged/nop", "unlogged/getstaticdata"}));
    EXPECT_EQ(TakeStates(), States{GameState::Critical});
}

}  // namespace
}  // namespace game
