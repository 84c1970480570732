/*
 * Tests the actions of the game against a simulated server whose world the tests can inspect and
 * change. Many actions change the local data at once and send a request, then keep or undo the
 * change depending on the response. Tests therefore compare the data right after the call and
 * again after Settle, and check with TakeTasks which requests the server got. Overridden
 * responses, raw messages and hang-ups produce refusals, missing data and lost connections. World
 * changes are made through server.With, and the game has to receive them before a test can rely on
 * them.
 */
#include "framework/core/ITutorialStatus.h"
#include "game/model/BattleLog.h"
#include "game/model/ControlNodes.h"
#include "game/model/Gifts.h"
#include "game/model/Guilds.h"
#include "tests/game/actions/GameFixture.h"

namespace game {
namespace {

using framework::Lines;
using framework::ValueOf;
using model::GameState;

class ActionsTests : public GameFixture {
protected:
    ActionsTests() { LogIn(WREN); }

    /// Returns the line that was logged last. If an action was refused, this is the reason; the details are
    /// logged before it.
    std::string LastLogLine() {
        const Lines lines = TakeLines();
        return lines.empty() ? "" : lines.back();
    }
    // Takes the battle and the line from the server's world rather than the game's data, so the
    // server finds the roll valid. The multiplier keeps its default, with which a roll costs 1
    // energy.
    BattleRoll RollOnCurrentLine() {
        BattleRoll roll;
        server.With([&](server::World& world) {
            const auto [battle, line] = world.CurrentLine(11);
            roll.battleId = battle;
            roll.line = static_cast<std::int32_t>(line);
        });
        return roll;
    }
};

TEST_F(ActionsTests, RollDeductsEnergyAtOnceAndReturnsItIfRefused) {
    BattleRoll roll = RollOnCurrentLine();
    roll.multiplier = 2;
    const std::int64_t energy = ValueOf(Data().player->energy);
    bool isDone = false;
    roll.onFinish = [&](bool success) { isDone = success; };
    ASSERT_TRUE(Play().battleActions.BattleRollDices(roll)) << LastLogLine();
    // The multiplier 2 costs 2 energy, and this is already visible before the server has
    // responded.
    EXPECT_EQ(ValueOf(Data().player->energy), energy - 2);
    Settle();
    EXPECT_TRUE(isDone);
    EXPECT_EQ(TakeTasks(), Lines{"logged/battle/move"});

    // Applies to both of the following rolls.
    server.OverrideResponse("logged/battle/move", {.error = "not now", .times = 2});
    bool isFailed = false;
    roll.onFinish = [&](bool success) { isFailed = !success; };
    const std::int64_t before = ValueOf(Data().player->energy);
    EXPECT_TRUE(Play().battleActions.BattleRollDices(roll));
    EXPECT_EQ(ValueOf(Data().player->energy), before - 2);
    Settle();
    // Resets the flag too, so the check at the end proves that the second roll failed as well.
    EXPECT_TRUE(std::exchange(isFailed, false));
    EXPECT_EQ(ValueOf(Data().player->energy), before) << "it was refused";
    // With this callback set, the energy isn't deducted in advance, so it is unchanged right after
    // the call.
    roll.onOffer = [] {};
    EXPECT_TRUE(Play().battleActions.BattleRollDices(roll));
    EXPECT_EQ(ValueOf(Data().player->energy), before);
    Settle();
    EXPECT_TRUE(isFailed);
}

TEST_F(ActionsTests, RollSucceedsWithItsResultEvenIfTheStatusIsLost) {
    BattleRoll roll = RollOnCurrentLine();
    std::string answers;
    // Notes a lower-case letter for success and an upper-case one for failure, so the final text
    // shows the results and their order.
    const auto await = [&](char yes, char no) {
        return Play().Await([&answers, yes, no](bool success) { answers += success ? yes : no; });
    };
    server.OverrideResponse("logged/battle/move", {.isHeld = true});
    roll.onFinish = await('a', 'A');
    EXPECT_TRUE(Play().battleActions.BattleRollDices(roll));
    roll.onFinish = await('b', 'B');
    EXPECT_TRUE(Play().battleActions.BattleRollDices(roll));
    EXPECT_TRUE(Until([this] { return std::ranges::count(server.Tasks(), "logged/battle/move") == 1; }));
    // Sends the result of the dice without the status of the request. This alone must complete the
    // first roll, while the second one still waits.
    server.SendRaw(R"({"move": {"slots": [1, 4, 1], "type": 1, "val": 5}})");
    EXPECT_TRUE(Until([&] { return !answers.empty(); }));
    server.HangUp();
    EXPECT_TRUE(Until([&] { return answers.size() > 1; }));
    Settle();
    // The first roll has its result and stays successful. The second has none when the connection
    // ends, so it fails.
    EXPECT_EQ(answers, "aB");
}

TEST_F(ActionsTests, RollSucceedsIfTheConnectionEndsRightAfterItsResponse) {
    std::string answers;
    BattleRoll roll = RollOnCurrentLine();
    roll.onFinish = Play().Await([&](bool success) { answers += success ? '+' : '-'; });
    // The server doesn't respond by itself, so the test can time the response and the hang-up
    // exactly.
    server.OverrideResponse("logged/battle/move", {.isSilent = true});
    EXPECT_TRUE(Play().battleActions.BattleRollDices(roll));
    ASSERT_TRUE(Until([this] { return server.Tasks() == Lines{"logged/battle/move"}; }));
    // The response needs the id of the request to count as its answer, and the id is known only
    // after the request has arrived.
    const std::string request = server::At(server.Requests().front(), {"req_id"}).Write();
    server.SendRaw(R"({"move": {"slots": [1, 4, 1], "type": 1, "val": 5}, "req_id": )" + request + "}");
    // Let the game receive the response and the end of the connection in the same frame.
    const auto pause = [] { std::this_thread::sleep_for(std::chrono::milliseconds(20)); };
    while (server.HasUnfinishedResponse()) pause();
    server.HangUp();
    pause();
    EXPECT_TRUE(Until([&] { return !answers.empty(); }));
    Settle();
    EXPECT_EQ(answers, "+");
}

TEST_F(ActionsTests, RollWithoutACompleteResultFails) {
    BattleRoll roll = RollOnCurrentLine();
    std::string answers;
    roll.onFinish = [&](bool success) { answers += success ? '+' : '-'; };
    std::int64_t energy = ValueOf(Data().player->energy);
    // A complete result has three slots, as in the tests above.
    const auto twoDice = server::Json::Parse(R"({"move": {"slots": [1, 4], "type": 1, "val": 5}})");
    // The cases are a response without a move, one with a slot missing and, for null, the server's
    // normal response, which must still succeed.
    for (const server::Json& more : {server::Json::Object(), twoDice, server::Json()}) {
        if (!more.IsNull()) server.OverrideResponse("logged/battle/move", {.isBare = true, .more = more});
        EXPECT_TRUE(Play().battleActions.BattleRollDices(roll));
        Settle();
        if (!more.IsNull())
            EXPECT_EQ(ValueOf(Data().player->energy), --energy) << "the server has deducted it";
    }
    EXPECT_EQ(answers, "--+");
}

TEST_F(ActionsTests, RequestWaitsForItsOwnDataDespiteOtherUpdates) {
    bool isAnswered = false;
    const auto finish = [&](bool) { isAnswered = true; };
    // Grows with an update of either kind of data, so the test can tell that the game has
    // processed a message, whichever data it was about.
    const auto merged = [this] { return Data().battleLog->UpdateNumber() + Data().guilds->UpdateNumber(); };
    // In each case `news` concerns something else or is a part of the data, and `data` is what
    // completes the request. In the first case, battle 9001 gets just its fighters, and the
    // "livets" is that of battle 9100. The guild is requested twice, since the second time its old
    // data is present and must not count as the answer.
    const struct {
        const char* task;
        Callback ask;
        const char* news;
        const char* data;
    } CASES[] = {
        {"logged/battle/getbattle", [&] { Play().battleActions.GetBattle(9001, false, finish); },
         R"({"battle_log": {"9001": {"fighters": {"2": [{"id": 1104, "sc": 40}]}},
                              "9100": {"livets": 1700000000}}})",
         R"({"battle_log": {"9001": {"livets": 1700000000}}})"},
        {"logged/battle/getbattle",
         [&] {
             // Now the battle is unknown when it is requested. The partial update creates it
             // again, which must not be taken for the answer either.
             Data().battleLog->Remove(9001);
             Play().battleActions.GetBattle(9001, false, finish);
         },
         R"({"battle_log": {"9001": {"fighters": {"2": [{"id": 1104, "sc": 50}]}}}})",
         R"({"battle_log": {"9001": {"livets": 1700000000}}})"},
        {"logged/guild/getotherguild", [&] { Play().guildActions.GetGuildInfo(20, finish); },
         R"({"guilds": {"11": {"p": 77}}})", R"({"guilds": {"20": {"p": 77}}})"},
        {"logged/guild/getotherguild", [&] { Play().guildActions.GetGuildInfo(20, finish); },
         R"({"guilds": {"11": {"p": 78}}})", R"({"guilds": {"20": {"p": 78}}})"},
    };
    for (const auto& [task, ask, news, data] : CASES) {
        SCOPED_TRACE(task);
        TakeTasks();
        // The response confirms the request but has no data, which the test sends separately.
        server.OverrideResponse(task, {.isBare = true});
        ask();
        ASSERT_TRUE(Until([&] { return std::ranges::count(server.Tasks(), task) == 1; }));
        const std::int32_t before = merged();
        server.SendRaw(news);
        ASSERT_TRUE(Until([&] { return merged() > before; }));
        // Gives a premature answer some frames in which to appear.
        for (int i = 0; i < 3; ++i) Frame();
        EXPECT_FALSE(isAnswered);
        server.SendRaw(data);
        EXPECT_TRUE(Until([&] { return isAnswered; }));
        isAnswered = false;
    }
}

TEST_F(ActionsTests, RequestIsPendingUntilTheNextLoginIfTheConnectionEndsBeforeItsData) {
    std::string answers;
    const auto onAnswer = [&](bool success) { answers += success ? '+' : '-'; };
    const auto pass = Data().player->seasonPassData;
    const struct {
        const char* task;
        Callback send;
        std::function<bool()> isPending;
    } CASES[] = {
        {"logged/battle/getbattlesinfo", [&] { Play().battleActions.GetBattlesList(); },
         [&] { return Play().battleActions.IsGettingBattlesList(); }},
        {"logged/player/collectseasonpass", [&] { Play().seasonActions.ClaimSeasonPassRewards(6, 0); },
         [&] { return !pass->claims.empty(); }},
        {"unlogged/checkname", [&] { Play().playerActions.CheckPlayerName("Nia", Play().Await(onAnswer)); },
         [&] { return answers.empty(); }},
    };
    for (const auto& c : CASES) {
        SCOPED_TRACE(c.task);
        TakeTasks();
        server.OverrideResponse(c.task, {.isBare = true});
        c.send();
        // The response has arrived, but without data, so the action isn't complete although no
        // request is outstanding.
        ASSERT_TRUE(Until([this] { return game->NetworkClient().WaitingForRequestsCount() == 0; }));
        EXPECT_EQ(TakeTasks(), Lines{c.task});
        // Drops earlier states, so the wait below ends at a change caused by the hang-up.
        TakeStates();
        server.HangUp();
        ASSERT_TRUE(Until([this] { return !TakeStates().empty(); }));
        // Losing the connection must not settle the action yet. The next login does, as its data
        // can show what the server has done.
        EXPECT_TRUE(c.isPending());
        EXPECT_TRUE(Until([&] { return !c.isPending(); }));
        Settle();
    }
    // Just the name check adds an answer. It fails, unlike the claim below, whose effect is found
    // after the login.
    EXPECT_EQ(answers, "-");
    EXPECT_TRUE(pass->IsTaken(6, false)) << "the server has carried it out";
}

TEST_F(ActionsTests, ClaimFromThePreviousSeasonDoesNotMarkATierOfTheNewOne) {
    const auto pass = Data().player->seasonPassData;
    const auto season = [this] { return ValueOf(Data().season->no); };
    const auto former = season();
    // Without data in the response, the claim is still open when the season ends.
    server.OverrideResponse("logged/player/collectseasonpass", {.isBare = true});
    Play().seasonActions.ClaimSeasonPassRewards(6, 0);
    ASSERT_TRUE(Until([this] { return game->NetworkClient().WaitingForRequestsCount() == 0; }));
    server.With([](server::World& world) { world.Happen("seasonend", *world.FindPlayer(WREN)); });
    EXPECT_TRUE(Until([&] { return pass->claims.empty() && season() != former; }));
    Settle();
    // The open claim for tier 6 is dropped with the old season. Applying it now would mark a tier
    // that the player hasn't claimed in the new one.
    EXPECT_EQ(ValueOf(pass->takenNormal), 0);
}

TEST_F(ActionsTests, ImpossibleRollIsNotSentAndCostsNothing) {
    std::int64_t battle = 0;
    server.With([&](server::World& world) {
        battle = world.CurrentLine(11).first;
        // Six hours are enough to finish the line, which the last case below needs.
        world.Advance(6 * 3600);
    });
    // Exchanges a message with the server, so the game learns about the finished line. TakeTasks
    // then removes this request from the list.
    Play().serverActions.VoidMessage();
    Settle();
    TakeTasks();

    const std::int64_t energy = ValueOf(Data().player->energy);
    // One energy more than the player has, an unknown battle and a finished line: each must be
    // refused for its own reason.
    const std::pair<BattleRoll, std::string> CASES[] = {
        {{.multiplier = static_cast<std::int32_t>(energy) + 1, .battleId = battle},
         "cannot roll, not enough energy"},
        {{.battleId = 999999}, "missing battle"},
        {{.battleId = battle}, "cannot execute battle move, line finished"},
    };
    for (const auto& [roll, reason] : CASES) {
        // Drops the lines of the previous case, so the reason found below belongs to this roll.
        TakeLines();
        EXPECT_FALSE(Play().battleActions.BattleRollDices(roll));
        EXPECT_NE(LastLogLine().find(reason), std::string::npos) << reason;
    }
    EXPECT_EQ(ValueOf(Data().player->energy), energy);
    Settle();
    EXPECT_EQ(TakeTasks(), Lines{});
}

TEST_F(ActionsTests, JoiningAGuildRestartsTheGame) {
    std::vector<bool> results;
    const auto join = [&](std::int64_t guild) {
        Play().guildActions.JoinGuild(
            guild, {}, [&](bool success) { results.push_back(success); }, true);
    };
    // The id 0 is refused within the call. That no request was sent is checked at the end, where a
    // single join is listed.
    join(0);
    EXPECT_EQ(results, std::vector<bool>{false});

    join(16);
    ASSERT_TRUE(Until([&] { return results.size() == 2; }));
    EXPECT_TRUE(results.back());
    EXPECT_TRUE(game->LocalData().showWelcomeInGuildAnimation);
    std::vector<GameState> states;
    // States taken once aren't returned again, so they are collected until the restart has reached
    // Startup.
    ASSERT_TRUE(Until([&] {
        for (const GameState state : TakeStates()) states.push_back(state);
        return !states.empty() && states.back() == GameState::Startup;
    }));
    EXPECT_EQ(states,
              (std::vector{GameState::SoftReloadStarted, GameState::HardReloadFinished, GameState::Startup}));
    EXPECT_EQ(TakeTasks(), Lines{"logged/guild/join"});
}

TEST_F(ActionsTests, LinkingAnAccountInUseNeedsConfirmation) {
    // Another player already has this account, which makes the server ask for confirmation.
    server.With([&](server::World& world) { world.CreatePlayer().outsideAccounts.insert("google:17"); });
    const auto link = [&](bool answer) {
        std::optional<bool> result;
        // The last callback stands for the player's reply to the question whether to link the
        // account anyway.
        Play().socialActions.SetPlatformId(
            {.googlePlayId = "17"}, [&](bool success) { result = success; },
            [&](const ResultCallback& confirm) { confirm(answer); });
        EXPECT_TRUE(Until([&] { return result.has_value(); }));
        return result;
    };
    EXPECT_EQ(link(false), false);
    EXPECT_EQ(TakeTasks(), Lines{"logged/player/setplatformid"});
    EXPECT_EQ(link(true), true);
    // The first request finds the conflict, and after the confirmation a second one links the
    // account. If the player declines, as above, it isn't sent.
    EXPECT_EQ(TakeTasks(), (Lines{"logged/player/setplatformid", "logged/player/setplatformid"}));

    std::optional<bool> result;
    // Without any id the action fails within the call, so no confirmation callback is needed.
    Play().socialActions.SetPlatformId({}, [&](bool success) { result = success; }, {});
    EXPECT_EQ(result, false);
}

TEST_F(ActionsTests, GiftsAndTiersAreClaimedAtOnceAndReturnIfRefused) {
    Play().guildActions.GetGifts();
    Settle();
    TakeTasks();
    const auto gifts = Data().gifts;
    ASSERT_TRUE(gifts && gifts->Get(301));
    bool isCollected = false;
    Play().guildActions.CollectGift(301, [&](bool success) { isCollected = success; });
    EXPECT_FALSE(gifts->Get(301));
    // The gift is already gone from the local data, so this call sends nothing, and a single
    // request is listed below.
    Play().guildActions.CollectGift(301, {});
    Settle();
    EXPECT_TRUE(isCollected);
    EXPECT_EQ(TakeTasks(), Lines{"logged/player/collectgift"});

    ASSERT_TRUE(gifts->Get(302));
    server.OverrideResponse("logged/player/collectgift", {.error = "not now"});
    Play().guildActions.CollectGift(302, {});
    // Removed before the server has responded. The refusal must bring back this very gift.
    EXPECT_FALSE(gifts->Get(302));
    Settle();
    EXPECT_TRUE(gifts->Get(302)) << "it was refused";
    TakeTasks();

    server.OverrideResponse("logged/player/collectseasonpass", {.error = "not now"});
    const auto pass = Data().player->seasonPassData;
    ASSERT_TRUE(pass && !pass->IsTaken(30, false));
    Play().seasonActions.ClaimSeasonPassRewards(30, 0);
    // The tier counts as taken while the claim is pending, and no longer once it is refused.
    EXPECT_TRUE(pass->IsTaken(30, false));
    Settle();
    EXPECT_FALSE(pass->IsTaken(30, false)) << "it was refused";
    TakeTasks();

    // A gift that the game has made itself, under a negative id. Collecting it runs its action
    // once and doesn't involve the server.
    const auto own = std::make_shared<model::Gift>();
    int uses = 0;
    own->onUse = [&] { ++uses; };
    gifts->Update({{-1, own}});
    Play().guildActions.CollectGift(-1, {});
    Settle();
    EXPECT_EQ(uses, 1);
    EXPECT_EQ(TakeTasks(), Lines{});
}

/// Changes the weapon of Wren's hero, as the wardrobe does.
class LookRequestTests : public ActionsTests {
protected:
    static constexpr std::uint64_t OAR = 602, PIN = 603;
    static constexpr const char* TASK = "logged/player/setskin";

    // Changes the local look first and sends it afterwards, so the new weapon is visible before
    // any response. Index 5 of the raw look is the weapon, here as in the server's data.
    void Equip(std::uint64_t weapon) {
        _look[5] = weapon;
        Data().player->skin->Load(_look);
        Play().playerActions.SetPlayerLook(_look);
    }
    std::uint64_t Weapon() { return Data().player->skin->WeaponId(); }
    // Reads the look from the data that the server would give this player on entering,
    // independently of what the game shows.
    std::uint64_t WeaponOnServer(std::int64_t player) {
        std::int64_t weapon = 0;
        server.With([&](server::World& world) {
            weapon = server::Number(server::At(world.Enter(player).own, {"player", "skin"}).Items()[5]);
        });
        return static_cast<std::uint64_t>(weapon);
    }

private:
    // Starts as a copy of the current look, so changing the weapon leaves the other parts as they
    // are.
    model::IPlayerSkin::RawData _look = Data().player->skin->GetRawData();
};

TEST_F(LookRequestTests, RefusedLookIsUndone) {
    const std::uint64_t former = Weapon();
    const server::GameServer::ResponseOverride yes, bareYes{.isBare = true}, no{.error = "not yours"};
    // What is worn in the end is the last accepted look. If the oar is accepted and the pin
    // refused, the hero must return to the oar, not to the weapon from before both changes.
    const struct {
        server::GameServer::ResponseOverride oar, pin;
        std::uint64_t worn;
    } CASES[] = {{no, no, former}, {no, yes, PIN}, {yes, no, OAR}, {bareYes, no, OAR}};
    for (const auto& [oar, pin, worn] : CASES) {
        SCOPED_TRACE(worn);
        // The overrides are used up in order: the first answers the oar, the second the pin.
        server.OverrideResponse(TASK, oar);
        server.OverrideResponse(TASK, pin);
        Equip(OAR);
        // Follows before the response to the oar, so both changes are open at the same time.
        Equip(PIN);
        Settle();
        EXPECT_EQ(Weapon(), worn);
        EXPECT_EQ(WeaponOnServer(WREN), worn);
        // Puts the original weapon back, since the next case expects to start with it.
        Equip(former);
        Settle();
    }
}

TEST_F(LookRequestTests, LostLookIsSentAgainOnlyIfTheSamePlayerLogsIn) {
    constexpr std::int64_t MATE = 1002;
    const std::uint64_t weaponOfMate = WeaponOnServer(MATE);
    // In the first round another player logs in at the end and must keep their own weapon. In the
    // second the same player returns and must get the pin, the last look chosen.
    for (const auto& [player, worn] : {std::pair(MATE, weaponOfMate), {WREN, PIN}}) {
        LogIn(WREN);
        // No look gets through during the restarts, so the server can't have the pin unless it is
        // sent again later.
        server.OverrideResponse(
            TASK, {.isHeld = true, .error = "never received", .times = server::GameServer::ALWAYS});
        // The second look is sent after the first restart, as if by a wardrobe that this restart closes.
        for (const std::uint64_t weapon : {OAR, PIN}) {
            // Clears the list, so the wait below is for the request of this look, not of the one
            // before.
            TakeTasks();
            Equip(weapon);
            ASSERT_TRUE(Until([this] { return std::ranges::count(server.Tasks(), TASK) > 0; }));
            time.Advance(2);
            TakeStates();
            game->Restart();
            ASSERT_TRUE(Until([this] { return std::ranges::count(TakeStates(), GameState::Startup) > 0; }));
        }
        server.RespondNormally();
        LogIn(player);
        EXPECT_EQ(Weapon(), worn);
        EXPECT_EQ(WeaponOnServer(player), worn);
    }
}

TEST_F(LookRequestTests, LookIsUndoneAfterTwoAttemptsWithoutAResponse) {
    const std::uint64_t former = Weapon();
    // The server ends the connection whenever this request arrives, so there is neither a
    // confirmation nor a refusal.
    server.OverrideResponse(TASK, {.isHangingUp = true, .times = server::GameServer::ALWAYS});
    Equip(OAR);
    EXPECT_TRUE(Until([&] { return Weapon() == former; }));
    Settle();
    // The look is sent once more after the first lost connection. Giving up after that keeps it
    // from ending each new connection.
    EXPECT_EQ(std::ranges::count(TakeTasks(), TASK), 2);
}

TEST_F(ActionsTests, RequestThatKeepsEndingTheConnectionIsPostponed) {
    // Passes the request to the background requests, which decide when to call `send`. The push
    // token below is sent directly but has to be postponed in the same way.
    const auto inBackground = [this](const BackgroundRequests::SendFunction& send) {
        return
            [this, send](const ResultCallback& onAnswer) { Play().backgroundRequests.Add(send, onAnswer); };
    };
    const std::vector<std::string> friends{"fb-1"};
    const struct {
        std::string task;
        std::function<void(const ResultCallback&)> begin;
    } CASES[] = {
        {"logged/player/getprofile",
         inBackground([&](const auto& onAnswer) { Play().playerActions.GetPlayerProfile(1305, onAnswer); })},
        {"logged/player/fbfriends", inBackground([&](const auto& onAnswer) {
             Play().socialActions.SendFacebookFriends(friends, onAnswer);
         })},
        {"logged/player/setnotificationtoken",
         [&](const auto& onAnswer) { Play().gameActions.SendPushNotificationToken("token", onAnswer); }},
    };
    for (const auto& [task, begin] : CASES) {
        SCOPED_TRACE(task);
        const auto count = [this](const std::string& one) { return std::ranges::count(server.Tasks(), one); };
        server.OverrideResponse(task, {.isHangingUp = true, .times = server::GameServer::ALWAYS});
        bool isAnswered = false;
        begin([&](bool) { isAnswered = true; });
        for (const int times : {1, 2}) {
            // Each hang-up leads to a new login, so the number of logins tells how often the
            // request has ended the connection.
            EXPECT_TRUE(Until([&] { return count("logged/player/init") == times; }));
            time.Advance(1);
        }
        // Asking again while the request is postponed must not send it a third time.
        begin({});
        Settle();
        EXPECT_EQ(count(task), 2);
        EXPECT_FALSE(isAnswered);
        // The request is sent again later, in case the network was to blame.
        server.RespondNormally();
        time.Advance(120);
        // The flag is set by the callback of the first call, so that one has survived the
        // postponement.
        EXPECT_TRUE(Until([&] { return isAnswered; }));
        TakeTasks();
    }
}

TEST_F(ActionsTests, OnlyTheGuildMasterChangesRanksAndOneAtATime) {
    Play().guildActions.GetGuildInfo(11);
    Settle();
    TakeTasks();
    const auto members = Data().guilds->GetGuild(11)->members;
    ASSERT_TRUE(members->GetMember(WREN));
    // Changes just the local data. New flags for all members make sure that nobody else counts as
    // guild master.
    const auto setMaster = [&](bool isMaster) {
        for (const auto& member : members->GetMembers())
            member->guildMaster = std::make_shared<framework::Primitive<bool>>();
        members->GetMember(WREN)->guildMaster->Update(isMaster);
    };
    setMaster(false);
    // Refused by the game itself because of the local flag, so this attempt isn't among the
    // requests below.
    Play().guildActions.MakeDeputy(1002);
    EXPECT_NE(LastLogLine().find("you are not GM right now"), std::string::npos);
    setMaster(true);
    Play().guildActions.MakeDeputy(1002);
    Play().guildActions.DemoteDeputy(1002);
    // While the change is open, no member counts as guild master, and the demotion requested in
    // the meantime isn't sent.
    EXPECT_FALSE(members->GetGuildMaster());
    Settle();
    // On the server, somebody else is the guild master, so it refuses the change. The game then requests the
    // actual members.
    EXPECT_EQ(TakeTasks(), (Lines{"logged/guild/makedeputy", "logged/guild/getotherguild"}));
}

TEST_F(ActionsTests, RefusedChangesToMembersAreUndone) {
    // Unlike in the test above, the player becomes guild master on the server, and the game has to
    // learn of it through an update.
    server.With([](server::World& world) { world.Happen("promote", *world.FindPlayer(WREN), 2); });
    const auto isMaster = [&] {
        const auto guild = Data().guilds->GetGuild(11);
        // Null if the guild or its members haven't arrived or nobody is guild master, so this can
        // be polled at any time.
        const auto master = guild && guild->members ? guild->members->GetGuildMaster() : nullptr;
        return master && master->id == WREN;
    };
    ASSERT_TRUE(Until(isMaster));
    server.OverrideResponse("logged/guild/makedeputy", {.error = "not today"});
    Play().guildActions.MakeDeputy(1004);
    // The rank is given up locally until the server responds. The refusal then restores it.
    EXPECT_FALSE(isMaster());
    EXPECT_TRUE(Until(isMaster));

    server.OverrideResponse("logged/guild/removemember", {.error = "not today"});
    Play().guildActions.RemoveGuildMember(1004, {});
    const auto isThere = [&] { return Data().guilds->GetGuild(11)->members->GetMember(1004) != nullptr; };
    // The member disappears before the server has responded and is back after the refusal.
    EXPECT_FALSE(isThere());
    EXPECT_TRUE(Until(isThere));
}

TEST_F(ActionsTests, ResponseRemovesMembersWhoHaveLeftAnotherGuild) {
    constexpr std::int64_t KETTLE_BRIGADE = 18;
    const auto look = [&] {
        Play().guildActions.GetGuildInfo(KETTLE_BRIGADE);
        Settle();
        return Data().guilds->GetGuild(KETTLE_BRIGADE)->members->Value().Count();
    };
    const std::size_t before = look();
    server.With([](server::World& world) {
        // The members are stored under their ids, so the name of the last entry is the id of the
        // player to move. Guild 0 means none.
        const server::Json members = server::At(world.Common(), {"guilds", "18", "members"});
        world.Join(server::Number(server::Json(members.Members().back().name)), 0);
    });
    // A member missing from the response must also disappear locally. Merging the entries alone
    // would keep everyone.
    EXPECT_EQ(look(), before - 1);
}

TEST_F(ActionsTests, UpdateOfOneMemberDoesNotRemoveTheOthers) {
    LogIn(WREN);
    const auto count = [this] { return Data().guilds->GetGuild(11)->members->Value().Count(); };
    const std::size_t before = count();
    // Holds back the answer to the request, so the update of a single member reaches the game
    // while it is waiting for the whole guild.
    server.OverrideResponse("logged/guild/getotherguild", {.isHeld = true, .isBare = true});
    Play().guildActions.GetGuildInfo(11);
    ASSERT_TRUE(Until([this] { return !server.Tasks().empty(); }));
    // Names one member. If the game took this for the complete list, it would remove all the
    // others.
    server.With([](server::World& world) { world.ChangeMember(11, 1004, server::Nested({"lvl"}, 30)); });
    server.RespondNormally();
    Settle();
    EXPECT_EQ(count(), before);
}

TEST_F(ActionsTests, TheGameRestartsWhenTheMaintenanceIsOver) {
    server.With([](server::World& world) { world.SetMaintenance(600); });
    ASSERT_TRUE(Until([&] { return ValueOf(Data().maintenanceOn) > 0; }));
    std::vector<GameState> states;
    const auto hasState = [&](GameState wanted) {
        // Keeps the states of earlier calls, since each is returned once and a later call may look
        // for it.
        for (const GameState state : TakeStates()) states.push_back(state);
        return std::ranges::find(states, wanted) != states.end();
    };
    Play().serverActions.CheckForMaintenance();
    Settle();
    // The maintenance is still on, so the check must not restart the game.
    EXPECT_FALSE(hasState(GameState::SoftReloadStarted));

    server.With([](server::World& world) { world.SetMaintenance(0); });
    Play().serverActions.CheckForMaintenance();
    EXPECT_TRUE(Until([&] { return hasState(GameState::Startup); }));
}

TEST_F(ActionsTests, NewDeepLinkWaitsForThoseBeingSent) {
    // Reports that no tutorial is running, so the links can't be affected by one.
    struct : framework::ITutorialStatus {
        bool IsAnyTutorialActive() const override { return false; }
    } noTutorials;
    locator->AddService<framework::ITutorialStatus>(&noTutorials);
    auto& links = *locator->GetService<DeepLinks>();
    links.Add("test", "a");
    links.Add("test", "b");
    // Sends the two links collected before the login in one request, with their codes joined as
    // "a;b".
    links.SetLoggedIn(true);
    // Comes while that request is under way, so it needs one of its own. Adding it to the links
    // being sent could lose it when they are done.
    links.Add("test", "c");
    Settle();
    Lines codes;
    for (const framework::Json& request : server.Requests())
        codes.push_back(server::Text(server::At(request, {"code"})));
    EXPECT_EQ(codes, (Lines{"a;b", "c"}));
    // The service is a local variable of this test, so the locator must not keep a pointer to it.
    locator->RemoveService<framework::ITutorialStatus>();
}

TEST_F(ActionsTests, InvalidRequestsAreNotSent) {
    Play().guildActions.SendGuildChat("");
    Play().guildActions.GetGuildInfo(-1);
    Play().guildActions.GetGuildHistory(0);
    Play().guildActions.SetGuildBannerLook({});
    Play().guildActions.CreateGuild({}, {});
    Play().guildActions.RemoveGuildMember(0, {});
    EXPECT_FALSE(Play().guildActions.SendBattleGift(0));
    EXPECT_FALSE(Play().guildActions.SendBattleGift(4));
    Play().playerActions.ActivateMount(0);
    Play().playerActions.GetPlayerProfile(-5, {});
    // This test has added no observer, so there is none to delete.
    Play().battleActions.DeleteBattleObserver(3);
    Play().shopActions.BuyFreeOffer(0, {});
    Play().shopActions.VerifyAndroidTransaction("");
    // No link has been added, so there is nothing to send.
    Play().socialActions.SendDeepLinks();
    // Starts as true, so false proves that the callback was called, and within the call itself,
    // since no frame has run yet.
    bool result = true;
    Play().shopActions.BuyShopProduct(0, [&](bool success) { result = success; });
    EXPECT_FALSE(result);
    Settle();
    EXPECT_EQ(TakeTasks(), Lines{});
}

}  // namespace
}  // namespace game
