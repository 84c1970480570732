/*
 * Plays through the home screen with a simulated device and a test server, and checks what it
 * shows of battles, boss events, rewards and the season. The constructor starts the game and waits
 * for a score, so a test begins with a running battle whose line has loaded. Many tests then hold,
 * refuse or bend a response, call Start() again, and check that the screen shows nothing false in
 * the meantime. The server and the device have separate clocks, so tests that let time pass move
 * one or both on purpose, and the client learns the server's time from responses.
 */
#include <set>

#include "client/core/BattleLookup.h"
#include "client/core/GuildBattle.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "engine/canvas/Label.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleLog.h"
#include "game/model/Root.h"
#include "game/model/Season.h"
#include "server/Documents.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"

namespace client {
namespace {

/// Uses the home screen as players do.
class HomeTest : public GameOnDevice {
protected:
    // Because of the last wait, the requests for the list of battles and for the line have been
    // answered before a test begins, which the tests that count requests rely on.
    HomeTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {
        Start();
        EnterHome();
        Until([this] { return Score() > 0; });
    }

    // The score is empty until it is known, and std::stoi throws for an empty text. The leading
    // zero turns "" into 0 and leaves "57" at 57.
    int Score() { return std::stoi("0" + driver->Text("Running/Score1")); }
    /// Fails if the condition doesn't become true within two seconds.
    void ExpectSoon(const std::function<bool()>& condition) {
        constexpr float STEP = 0.002f;
        float seconds = 0;
        // Each failed check adds a step of 0.002 seconds, so about 1000 checks fit into the limit.
        // Beyond it the lambda returns true to end the wait, and the check below reports the
        // failure. A condition that holds at once leaves the sum at 0.
        Until([&] { return condition() || (seconds += STEP) > 2; }, STEP);
        EXPECT_LE(seconds, 2);
    }
    /// Advances the time on the server and on the device, which agree.
    void LetHoursPass(int hours) {
        // Wait for pending responses first, or they would time out.
        UntilAnswered();
        server.With([=](server::World& world) { world.Advance(hours * 3600); });
        // One single step covers the whole time, so the screen has to cope with a jump: two hours
        // arrive as 7200 seconds at once.
        driver->Step(1, static_cast<float>(hours) * 3600);
    }
    std::size_t Count(const std::string& target) { return driver->FindAll(target).size(); }
};

TEST_F(HomeTest, ButtonsOpenTheBattleAndItsOpenLine) {
    EXPECT_TRUE(driver->Sees("Line 3 of 5"));
    driver->Tap("Content/Battle");
    UntilSeen("BattlePreview/Content/Header");
    driver->Wait(0.5f);
    driver->Tap("BottomMenu/Home");
    UntilSeen("Fight/Go");
    driver->Wait(0.5f);
    driver->Tap("Fight/Go");
    UntilSeen("Dice/Roll");
}

TEST_F(HomeTest, BattleEnergyFliesToItsCounterOnceItIsGiven) {
    UntilSeen("Claim/Take");
    const auto flyingIcons = [this] { return driver->Find("Flights/Energy").ChildCount(); };
    // The held response separates the tap from the gift. For two seconds nothing may fly, since
    // the server could still refuse the claim.
    server.OverrideResponse("logged/battle/claimskirmishenergy", {.isHeld = true});
    driver->Wait(0.5f);
    driver->Tap("Claim/Take");
    driver->Wait(2);
    EXPECT_EQ(flyingIcons(), 0);
    server.RespondNormally();
    Until([&] { return flyingIcons() > 0; });
    // The new amount is known by now, but the counter keeps the old one until the icons arrive. It
    // then rises by 20 to 94.
    EXPECT_TRUE(driver->Sees("74/100")) << "the counter waits for the icons";
    UntilSeen("94/100");
}

TEST_F(HomeTest, NextBattleIsAnnouncedWhenNoneIsRunning) {
    UntilSeen("Claim/Take");
    Happen("battleend");
    UntilSeen("Next battle");
    Until([this] { return !driver->Sees("Claim/Take"); });
    UntilSeen("Begins in");
    Happen("battlestart");
    UntilSeen("Line 1 of 5");
    driver->Tap("Fight/Go");
    WaitFor("Dice/Roll");
}

TEST_F(HomeTest, PlayerCanRollOnTheirLineBeforeTheBattleBegins) {
    constexpr std::array ATTACKS{1, 1, 1};
    Happen("battleend");
    UntilSeen("Next battle");
    const GuildBattle battle = GuildBattle::Find();
    ASSERT_FALSE(battle.IsOn());
    driver->Tap("Fight/Go");
    WaitFor("Line/Mine/Face");
    // Looks up the line that belongs to the player, because no line is open for everybody yet. The
    // score is read from the same line before and after the roll.
    const std::int32_t line = battle.Rules().LineOwnerIndex(WREN);
    const auto score = [&] { return battle.Rules().GetLineScore(MyGuildId(), line).team1; };
    const std::int64_t before = score();
    driver->Tap("Line/Mine/Face");
    WaitFor("Dice/Roll");
    // Decides the result of the next roll in advance, so that the score is sure to grow and the
    // wait below can end.
    server.With([&](server::World& world) { world.luck.dice.push_back(ATTACKS); });
    driver->Tap("Dice/Roll");
    Until([&] { return score() > before; });
    // The back button retraces the way one screen at a time: from the dice to the preview of the
    // battle, then to the home screen.
    for (const char* const place : {"BattlePreview/Content/Header", "Fight/Go"}) {
        driver->Wait(1);
        driver->PressBack();
        UntilSeen(place);
    }
}

TEST_F(HomeTest, BattleWithoutLinesHasNoFightButton) {
    Happen("battleend");
    UntilSeen("Next battle");
    const auto battle = GuildBattle::Find().battle;
    // Holds nothing but the timestamp that the battle already has. Sent as the answer to each
    // request for the battle, it tells the client nothing about lines, even after the preview has
    // been opened.
    const auto told =
        server::Nested({"battle_log", std::to_string(battle->id), "livets"}, ValueOf(battle->liveTimestamp));
    server.OverrideResponse("logged/battle/getbattle",
                            {.isBare = true, .more = told, .times = server::GameServer::ALWAYS});
    Start();
    UntilSeen("Next battle");
    driver->Tap("Content/Battle");
    UntilSeen("BattlePreview/Content/Header");
    UntilAnswered();
    driver->Wait(1);
    driver->PressBack();
    UntilSeen("Next battle");
    EXPECT_FALSE(driver->Sees("Fight/Go"));
}

TEST_F(HomeTest, NextBattleIsNotAnnouncedBeforeItsDataArrives) {
    const auto asked = [this] { return Sent("logged/battle/getbattlesinfo"); };
    const std::size_t before = asked();
    // Held first and refused later: the test can look at the screen while the request is open, and
    // again after it has failed.
    server.OverrideResponse("logged/battle/getbattlesinfo", {.isHeld = true, .error = "not now"});
    // As if the battle had ended on the server slightly before its end on the device's clock.
    server.SendRaw(R"({"battle_log": {")" + std::to_string(GuildBattle::Find().battle->id) +
                   R"(": {"finline": 5}}})");
    Until([&] { return !driver->Sees("Fight/Go") && asked() > before; });
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Next battle")) << "it would have the last battle's score";
    EXPECT_FALSE(driver->Sees("Content/Peace"));
    server.RespondNormally();
    UntilSeen("Content/Peace");
    EXPECT_FALSE(driver->Sees("Fight/Go"));
    Happen("battleend");
    UntilSeen("Next battle");
}

TEST_F(HomeTest, LongPauseDoesNotShowPeaceBeforeBattlesHaveLoaded) {
    constexpr const char* LOGIN = "logged/player/init";
    constexpr int NIGHT = 9 * 3600;
    const auto logins = [this] { return Sent(LOGIN); };
    const std::size_t before = logins();
    // Set before the game is left, so that the login on return is already held. The server's clock
    // and the device's clock both move by the same 32400 seconds.
    server.OverrideResponse(LOGIN, {.isHeld = true});
    server.With([](server::World& world) { world.Advance(NIGHT); });
    LeaveGameBriefly();
    // The home screen requests the list of battles immediately, but the new login drops that request.
    driver->Step(1, NIGHT);
    Until([&] { return logins() > before; });
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("Content/Peace"));
    server.RespondNormally();
    UntilSeen("Next battle");
}

TEST_F(HomeTest, MenuOpensPanelsAndReturns) {
    driver->Tap("BottomMenu/Settings");
    UntilSeen("Settings/Window");
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("BottomMenu/Settings/On"));
    EXPECT_FALSE(driver->Sees("BottomMenu/Home/On")) << "only one button is marked";
    driver->Tap("Settings/Window/Close");
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("BottomMenu/Home/On"));
    driver->Tap("BottomMenu/Guilds");
    UntilSeen("GuildSearch");
    driver->Wait(0.5f);
    driver->Tap("GuildSearch/Back");
    // Returning from the search has to leave the home screen usable, which the tap on the chat
    // shows next.
    driver->Wait(0.5f);
    // The tips would cover the chat when they have loaded.
    GameServices::LocalData()->seenGuildMasterChatTips.Set(true);
    driver->Tap("ChatNotifier");
    EXPECT_TRUE(driver->Sees("BottomMenu/Home/On")) << "the menu doesn't change while it disappears";
    UntilSeen("Panels/GuildChat");
    driver->Wait(0.5f);
    driver->PressBack();
    driver->Wait(0.5f);
    driver->Tap("Fight/Go");
}

TEST_F(HomeTest, ScreenFollowsBattlesAndBossEventsOverSeveralDays) {
    EXPECT_EQ(Count("Bosses/Boss"), 1u);
    const std::size_t rewards = Count("Rewards/Reward");
    const std::size_t ahead = Count("BossesAhead/BossAhead");
    // The hours add up over the test: 2 for the fourth line, 6 for the end of the battle, 19 for
    // the next one, 43 for the end of the boss event and 73 for a new one.
    LetHoursPass(2);
    ExpectSoon([&] { return driver->Sees("Line 4 of 5"); });
    server.With([](server::World& world) {
        // Lines count from 0 here, so 3 and 4 are the fourth, now open, and the fifth. The large
        // scores win both for the player's guild, and the battle then adds one reward.
        for (const int line : {3, 4}) world.AddScore(9001, line, WREN, 100'000);
    });
    LetHoursPass(4);
    ExpectSoon([&] { return driver->Sees("Next battle") && Count("Rewards/Reward") == rewards + 1; });
    EXPECT_EQ(Count("FinishedBattles/FinishedBattle"), 0u) << "it's listed as a reward";
    // Puts the player into guild 12 and then back into 11, so the rest of the test continues with
    // the right guild.
    for (const int guild : {12, 11}) {
        SimulateUpdate(R"({"player": {"guild": )" + std::to_string(guild) + "}}");
        driver->Wait(0.1f);
        EXPECT_EQ(Count("FinishedBattles/FinishedBattle"), 0u)
            << "not even for a player who has joined the enemy";
    }

    // Expects the new reward at the front of the list: the tap has to open the summary of a
    // battle. Claiming it brings the count back to where it began.
    driver->Tap(*driver->FindAll("Rewards/Reward").front());
    UntilSeen("BattleSummary/Window/Content/Claim");
    driver->Wait(0.6f);
    driver->Tap("Content/Claim");
    Until([&] { return Count("Rewards/Reward") == rewards; });

    LetHoursPass(13);
    ExpectSoon([&] { return driver->Sees("Line 1 of 5") && driver->Sees("Fight/Go"); });
    LetHoursPass(24);
    ExpectSoon([&] { return Count("Bosses/Boss") == 0 && Count("BossesOver/BossOver") == 1; });
    LetHoursPass(30);
    ExpectSoon([&] { return Count("Bosses/Boss") == 1; });
    EXPECT_EQ(Count("BossesAhead/BossAhead"), ahead) << "another one is announced";
}

TEST_F(HomeTest, NextBattleIsRequestedEvenOnAnotherScreen) {
    driver->Tap("BottomMenu/Player");
    UntilSeen("Hero/Content");
    driver->Wait(0.5f);
    const std::size_t before = Sent("logged/battle/getbattlesinfo");
    // Moves the server's clock alone. The device notices nothing until a response tells it the new
    // time, and the request must then go out although the home screen is closed.
    server.With([](server::World& world) { world.Advance(6 * 3600); });
    // The client learns the server's time from the next response.
    GameServices::Gameplay()->playerActions.GetPlayerProfile(1003, {});
    Until([&] { return Sent("logged/battle/getbattlesinfo") > before; });
}

TEST_F(HomeTest, BattleAndScoreStayHiddenUntilTheirDataArrives) {
    server.OverrideResponse("logged/battle/getbattlesinfo", {.isHeld = true});
    Start();
    UntilSeen("Panels/Main");
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Content/Peace"));
    server.RespondNormally();
    // Has to follow RespondNormally(), which would end this override as well, and to come before
    // the game runs on, because the line is requested once the battle is known.
    server.OverrideResponse("logged/battle/getline", {.isHeld = true});
    UntilSeen("Line 3 of 5");
    // The sign for waiting comes late on purpose: it's absent when the line appears and present a
    // second later, so a quick response doesn't make it flash.
    EXPECT_FALSE(driver->Sees("Running/Waiting"));
    driver->Wait(1);
    EXPECT_TRUE(driver->Sees("Running/Waiting"));
    EXPECT_EQ(driver->Text("Running/Score1"), "");
    EXPECT_FALSE(driver->Sees("Running/Share"));
    server.RespondNormally();
    Until([this] { return Score() > 0; });
    EXPECT_FALSE(driver->Sees("Running/Waiting"));
}

TEST_F(HomeTest, RivalIsHiddenUntilTheirLookIsKnown) {
    // A message may hide both heroes.
    const auto hasRival = [this] {
        // IsActiveSelf() looks at the node's own switch, so a hidden parent doesn't count. Sees()
        // would mix up a missing rival with one that a message covers.
        return driver->Find("Content/Town").Find("Fighters/Rival")->IsActiveSelf();
    };
    Until(hasRival);
    server.OverrideResponse("logged/battle/getline", {.isHeld = true});
    Start();
    UntilSeen("Line 3 of 5");
    const GuildBattle battle = GuildBattle::Find();
    for (const char* const team : {"0", "1"})
        server.SendRaw(R"({"battle_log": {")" + std::to_string(battle.battle->id) +
                       R"(": {"fighters": {"2": [{"id": 9)" + team + R"(, "sc": 40, "tm": )" + team +
                       "}]}}}}");
    Until([&] { return battle.Rules().GetFighterAtLine(91, 2) != nullptr; });
    driver->Wait(0.5f);
    EXPECT_FALSE(hasRival()) << "the fighters' looks aren't known yet";
    server.RespondNormally();
    Until(hasRival);
}

TEST_F(HomeTest, HeroesAreLargerWhereThereIsSpaceAboveThem) {
    // Remove the messages, which hide the heroes.
    server.With([](server::World& world) {
        // With 0 there is no energy to offer, and an expiry of 1 lies far in the past, so the
        // pinned message isn't shown either.
        world.Change(world.Enter(WREN), server::Json::Parse(R"({"player": {"en_skir": 0}})"));
        world.Change(server::Json::Parse(R"({"guilds": {"11": {"pin_exp": 1}}})"), server::World::Everybody);
    });
    const auto heightOn = [this](Screen size) {
        screen = size;
        Start();
        UntilSeen("Fighters/Hero");
        const engine::Rect hero = driver->Find("Fighters/Hero").WorldBounds();
        // The y axis points up, so the top of the hero has to stay below the bottom edge of the
        // notes.
        EXPECT_LT(hero.Max().y, driver->Find("Content/Notes").WorldBounds().Min().y);
        return hero.size.y;
    };
    // The tall screen has about 2.17 times its width in height, the short one about 1.78. Each
    // call starts the game anew, so it doesn't matter which of the two is evaluated first.
    EXPECT_GT(heightOn({1080, 2340}), heightOn({720, 1280}) * 1.2f);
}

TEST_F(HomeTest, UpdateOfOneBattleDoesNotCountAsTheListOfBattles) {
    constexpr const char* LIST = "logged/battle/getbattlesinfo";
    const std::size_t before = Sent(LIST);
    // The next list will never be answered. Breaking the connection makes the client ask for it
    // again, and the count shows when it has.
    server.OverrideResponse(LIST, {.isSilent = true});
    server.HangUp();
    Until([&] { return Sent(LIST) > before; });
    // Gives the request a status without any battles, followed by an update about battle 77 alone.
    // If that update passed for the list, the running battle would vanish from the screen.
    SendStatus(server, LIST);
    server.SendRaw(R"({"battle_log": {"77": {"fighters": {"0": [{"id": 91, "sc": 40}]}}}})");
    // Let no time pass, so that the request for the list doesn't time out.
    Until([] { return FindBattle(77) != nullptr; }, 0);
    // Five steps without any time give the screen a chance to react, while the request can't time
    // out.
    driver->Step(5, 0);
    EXPECT_TRUE(driver->Sees("Line 3 of 5"));
}

TEST_F(HomeTest, RefusedRequestsAreRepeatedWhenThePlayerReturns) {
    const auto asked = [this] { return Sent("logged/battle/getbattlesinfo"); };
    EXPECT_EQ(asked(), 1u) << "requested only once";
    // The list fails first, and only after the screen has been up for half a second. The refusal
    // of the line is set afterwards, because RespondNormally() ends the overrides before it.
    server.OverrideResponse("logged/battle/getbattlesinfo", {.isHeld = true, .error = "not now"});
    Start();
    UntilSeen("Panels/Main");
    driver->Wait(0.5f);
    server.RespondNormally();
    server.OverrideResponse("logged/battle/getline", {.error = "not now"});
    const auto comeBack = [this] {
        UntilAnswered();
        driver->Wait(0.5f);
        driver->Tap("BottomMenu/Player");
        UntilSeen("Hero/Content");
        driver->Wait(0.5f);
        driver->Tap("BottomMenu/Home");
        UntilSeen("Line 3 of 5");
    };
    // The first return repeats the request for the list, so the battle appears, but now its line
    // is refused and the score stays empty. The second return repeats the request for the line.
    comeBack();
    EXPECT_EQ(driver->Text("Running/Score1"), "");
    comeBack();
    Until([this] { return Score() > 0; });
}

TEST_F(HomeTest, RefusedListOfBattlesIsRequestedAgainAfterAWhile) {
    constexpr const char* LIST = "logged/battle/getbattlesinfo";
    server.OverrideResponse(LIST, {.error = "not now", .times = server::GameServer::ALWAYS});
    Start();
    UntilSeen("Panels/Main");
    UntilAnswered();
    const std::size_t asked = Sent(LIST);
    driver->Wait(2);
    // Two seconds bring no new request, while a jump of 30 seconds does. The pause before a
    // repetition therefore lies between the two.
    EXPECT_EQ(Sent(LIST), asked);
    server.RespondNormally();
    driver->Step(1, 30);
    UntilSeen("Fight/Go");
}

TEST_F(HomeTest, EnergyIsNotOfferedIfTheServerHasNotSentIt) {
    UntilSeen("Claim/Take");
    server.With([](server::World& world) {
        server::Player& wren = *world.FindPlayer(WREN);
        server::Json player = server::At(wren.own, {"player"});
        // A missing value is a different case from 0: the client has no amount at all and must not
        // offer energy on a guess.
        player.Remove("en_skir");
        wren.own.Set("player", player);
    });
    Start();
    UntilSeen("Fight/Go");
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("Claim/Take"));
    // The battle is still running.
    driver->Tap("BottomMenu/Player");
    // The badge on the home button shows from another screen that the battle goes on, so the
    // missing offer isn't due to a missing battle.
    WaitFor("BottomMenu/Home/New/Badge");
}

TEST_F(HomeTest, SeasonProgressChangesWithTheSeason) {
    const auto progress = [this] { return driver->Text("Notes/Season/Season/Bar"); };
    const auto begin = [this](std::int64_t season) {
        server.With([=](server::World& world) {
            world.Change(server::Nested({"season", "no"}, season), server::World::Everybody);
        });
    };
    const std::string before = progress();
    const std::int64_t season = GameServices::Data(&game::model::Root::season, &game::model::Season::no);
    // Changes the number of the season and nothing else, then changes it back. The text must
    // follow both times, so it can't be a value kept from the start.
    begin(season + 50);
    Until([&] { return progress() != before; });
    begin(season);
    Until([&] { return progress() == before; });
}

TEST_F(HomeTest, KickedPlayerSeesNoChangesBeforeTheKickedPanel) {
    UntilSeen("Claim/Take");
    Happen("kick");
    std::set<std::string_view> seen;
    // Looks at the screen on each check until the panel appears, including the check on which it
    // does. Even a single frame with one of these parts ends up in the set and fails the test.
    Until([&] {
        for (const std::string_view part : {"Content/Peace", "Town/Fighters"})
            if (driver->Sees(part)) seen.insert(part);
        return driver->Sees("Panels/GuildKicked");
    });
    EXPECT_EQ(seen, std::set<std::string_view>());
}

TEST_F(HomeTest, NewLoginKeepsTheCurrentMessage) {
    const std::string message = "The battle is on! Here's some energy.";
    UntilSeen(message);
    Happen("restart");
    UntilSeen("Panels/Loading");
    server.OverrideResponse("logged/battle/getbattlesinfo", {.isHeld = true});
    std::set<std::string> said;
    const auto listen = [&] {
        for (const engine::Node* text : driver->FindAll("Bubble/Text"))
            said.insert(text->Get<engine::Label>()->Text());
    };
    // The comma runs listen() first and then returns the condition, so texts are collected on each
    // check. The set keeps each text once, and at the end it may hold just the message from before
    // the login.
    Until([&] { return listen(), driver->Sees("Panels/Main"); });
    // Goes on listening while the list of battles is held, when the home screen is open but
    // doesn't know the battle yet.
    for (int i = 0; i < 60; ++i) driver->Step(), listen();
    server.RespondNormally();
    Until([&] { return listen(), driver->Sees("Fight/Go"); });
    EXPECT_EQ(said, std::set{message});
}

TEST_F(HomeTest, ScoreIsCorrectAfterAPauseOnAnotherScreen) {
    constexpr std::int64_t MATE = 1010;
    const GuildBattle battle = GuildBattle::Find();
    const auto score = [&](std::int64_t amount) {
        server.With(
            [&](server::World& world) { world.AddScore(battle.battle->id, battle.line, MATE, amount); });
    };
    const int before = Score();
    driver->Tap("BottomMenu/Player");
    UntilSeen("Hero/Content");
    driver->Wait(0.5f);
    driver->GetEngine().NotifyPause(true);
    // Lets the game notice the pause before the score changes, so that the 7 points fall into it.
    driver->Step();
    score(7);
    server.ForgetRequests();
    driver->GetEngine().NotifyPause(false);
    Until([this] { return Sent("logged/player/init") > 0; });
    UntilAnswered();
    // These 5 points come after the new login has been answered, so they have to arrive as an
    // update while another screen is open.
    score(5);
    driver->Wait(0.5f);
    driver->Tap("BottomMenu/Home");
    UntilSeen("Fight/Go");
    // Both amounts must be included, 7 + 5 = 12. Losing either one leaves the score too low; a
    // higher score is accepted.
    ExpectSoon([&] { return Score() >= before + 12; });
}

TEST_F(HomeTest, BattleThatEndedDuringAPauseIsUpdatedFromTheList) {
    constexpr std::int64_t SIX_HOURS = 6 * 3600;
    // Keeps hold of the battle from before the pause. The checks at the end read this same object,
    // so the list has to update it in place.
    const auto battle = GuildBattle::Find().battle;
    UntilAnswered();
    driver->GetEngine().NotifyPause(true);
    driver->Step();
    server.With([](server::World& world) { world.Advance(SIX_HOURS); });
    server.ForgetRequests();
    driver->GetEngine().NotifyPause(false);
    driver->Step(1, SIX_HOURS);
    Until([this] { return Sent("logged/battle/getbattlesinfo") > 0; });
    UntilAnswered();
    // Requests for other battles are fine. If none was sent, the loop has nothing to check.
    for (const server::Json& request : SentRequests(server, "logged/battle/getbattle"))
        EXPECT_NE(server::Text(server::At(request, {"battle_id"})), std::to_string(battle->id))
            << "the server may have archived it";
    server.With([&](server::World& world) {
        const server::Json ended = world.FindBattle(battle->id);
        // The battle has five lines, so 5 means that it's over. The totals must equal those on the
        // server, though the battle itself wasn't requested.
        EXPECT_EQ(ValueOf(battle->finishedLinesCount), 5);
        EXPECT_EQ(ValueOf(battle->totalScore1), server::Value(ended, "r1"));
        EXPECT_EQ(ValueOf(battle->totalScore2), server::Value(ended, "r2"));
    });
}

TEST_F(HomeTest, ReloadDuringABattlePostponesTheHomeScreensRequests) {
    const auto asked = [this] { return Sent("logged/battle/getbattle"); };
    driver->Tap("Fight/Go");
    WaitFor("Dice/Roll");
    UntilAnswered();
    const std::size_t before = asked();
    LeaveGameBriefly();
    UntilReloaded();
    // While the dice are open, the reload may request the battle once. The requests of the home
    // screen follow when it is opened, which the last check awaits.
    EXPECT_EQ(asked(), before + 1);
    driver->Tap("BottomMenu/Home");
    ExpectSoon([&] { return asked() > before + 1; });
}

TEST_F(HomeTest, BossStreakIsShownUntilItExpires) {
    const std::int64_t boss = GameServices::Data(&game::model::Root::battleLog)
                                  ->GetCurrentBossEvent(GameServices::GetCurrentTimestamp())
                                  .value_or(0);
    server.With([boss](server::World& world) {
        // Sets a bonus of 7 that ends 600 seconds from now on the server's clock.
        world.Change(*world.FindPlayer(WREN),
                     server::Nested({"boss_event_streak", std::to_string(boss)},
                                    server::Json::Object({{"multiplier", 7}, {"expts", world.Now() + 600}})));
    });
    driver->Tap("BottomMenu/Player");
    UntilSeen("Hero/Content");
    driver->Wait(0.5f);
    driver->Tap("BottomMenu/Home");
    UntilSeen("Streak/Face");
    EXPECT_EQ(driver->Text("Streak/Face/Value"), "+7%");
    // 700 seconds are more than the 600 that the streak lasts. The request after this brings the
    // new time to the client.
    server.With([](server::World& world) { world.Advance(700); });
    GameServices::Gameplay()->playerActions.GetPlayerProfile(1003, {});
    Until([this] { return !driver->Sees("Streak/Face"); });
}

TEST_F(HomeTest, RefusedLineIsRequestedAgainOnlyAfterAWhile) {
    constexpr const char* LINE = "logged/battle/getline";
    const auto asked = [this] { return Sent(LINE); };
    const GuildBattle battle = GuildBattle::Find();
    const auto score = [&] {
        constexpr std::int64_t MATE = 1010;
        // The number of updates is noted before the score changes, so the wait ends only when
        // newer data has arrived. The 7 points themselves may be invisible at that time, so they
        // can't be awaited.
        const auto updates = GameServices::Data()->UpdateNumber();
        server.With([&](server::World& world) { world.AddScore(battle.battle->id, battle.line, MATE, 7); });
        Until([&] { return GameServices::Data()->UpdateNumber() > updates; });
        driver->Wait(0.1f);
    };
    // From here the counts start at 0 and run through the four starts of the game: one request at
    // the first, a second after the pause, and one more at each of the two later starts.
    server.ForgetRequests();
    server.OverrideResponse(LINE, {.error = "not now", .times = server::GameServer::ALWAYS});
    Start();
    UntilSeen("Line 3 of 5");
    Until([&] { return asked() == 1; });
    UntilAnswered();
    // Each of the three updates gives the screen a reason to look for the line again. None may
    // lead to another request so soon after the refusal.
    for (int i = 0; i < 3; ++i) score();
    EXPECT_EQ(asked(), 1u);
    EXPECT_EQ(driver->Text("Running/Score1"), "");
    EXPECT_FALSE(driver->Sees("Running/Waiting"));

    server.RespondNormally();
    // After 30 seconds the line may be requested again, and the next update sets this off, which
    // makes two requests.
    driver->Step(1, 30);
    score();
    Until([this] { return Score() > 0; });
    EXPECT_EQ(asked(), 2u);

    // Data that arrives after the response is shown immediately.
    server.OverrideResponse(LINE, {.isBare = true});
    Start();
    UntilSeen("Line 3 of 5");
    Until([&] { return asked() == 3; });
    UntilAnswered();
    EXPECT_EQ(driver->Text("Running/Score1"), "");
    score();
    EXPECT_GT(Score(), 0);

    // The server may leave out a line without fighters.
    const std::string id = std::to_string(battle.battle->id);
    // An empty set of fighters is an answer, unlike no data at all: the score becomes "0" instead
    // of staying empty.
    const auto nobody = server::Nested({"battle_log", id, "fighters"}, server::Json::Object());
    server.OverrideResponse(LINE, {.isBare = true, .more = nobody});
    Start();
    UntilSeen("Line 3 of 5");
    Until([this] { return driver->Text("Running/Score1") == "0"; });
    UntilAnswered();
    // The same pause and update caused a repetition after the refusal. Here the line is known to
    // be empty, so the count has to stay at 4.
    driver->Step(1, 30);
    score();
    Until([this] { return Score() > 0; });
    EXPECT_EQ(asked(), 4u);
}

TEST_F(HomeTest, PlaceInTheBossEventIsHiddenUntilTheFightersAreKnown) {
    constexpr const char* BOSS = "logged/battle/getbattle";
    // Starts the game with a chosen answer for the boss event. The requests are forgotten before
    // Start(), so the last wait can't be satisfied by one from an earlier start.
    const auto start = [this](const server::GameServer::ResponseOverride& response) {
        // The login may leave out the battles, and the list of battles doesn't contain fighters.
        server.OverrideResponse("logged/player/init", {.more = server::Nested({"battle_log", "del"}, 1)});
        server.OverrideResponse(BOSS, response);
        server.ForgetRequests();
        Start();
        UntilSeen("Bosses/Boss");
        Until([&] { return Sent(BOSS) > 0; });
    };
    const auto saysNothing = [this] { return !driver->Sees("Boss/Call") && !driver->Sees("Boss/Caption"); };
    start({.isHeld = true});
    // The player's own fight reaches the client while the fighters are still unknown. A place
    // worked out from that alone would be wrong, so the boss must say nothing.
    Happen("hunt");
    driver->Wait(0.5f);
    EXPECT_TRUE(saysNothing());
    server.RespondNormally();
    UntilSeen("Boss/Caption");
    EXPECT_EQ(driver->Text("Boss/Caption"), "Rank 18");

    start({.error = "not now", .times = server::GameServer::ALWAYS});
    UntilAnswered();
    // Two unrelated changes arrive after the refusal. They must neither bring up a place nor cause
    // a second request, so the count stays at 1.
    Happen("gems", 1);
    Happen("battleend");
    UntilSeen("Next battle");
    EXPECT_TRUE(saysNothing());
    EXPECT_EQ(Sent(BOSS), 1u);
}

}  // namespace
}  // namespace client
