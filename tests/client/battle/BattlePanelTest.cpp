/*
 * Plays lines of a guild battle on the battle screen against a server whose dice, clock and
 * responses the tests control. The fixture starts the game and finds the current battle; most
 * tests then call Enter, queue dice in the server's world and tap the roll button. Many compare
 * Score, which the rules compute from the data received, with Shown, the number on the screen,
 * because rolled points must stay hidden until the dice have landed. Others cover the end of a
 * line, pauses, late, lost or refused responses, attack points and the preview.
 */
#include "client/battle/line/BattlePanel.h"

#include "client/battle/scene/BattleHero.h"
#include "client/core/BattleLookup.h"
#include "client/core/BattlePanelConfig.h"
#include "client/core/BossEventConfigs.h"
#include "client/core/GuildBattle.h"
#include "client/core/PanelsManager.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using namespace std::chrono_literals;

// Three dice with this face score points, unlike the triples of 3 to 6, as
// DiceCanRollAgainAfterEachResult checks.
constexpr std::array THREE_SWORDS = {1, 1, 1};
// MATE's points raise the player's side, team1, and RIVAL's raise team2.
constexpr std::int64_t MATE = 1010;
constexpr std::int64_t RIVAL = 1101;

/// Tests the screen for a line of the guild's battle. The server's clock only moves when the test advances
/// it.
class BattlePanelTest : public GameOnDevice {
protected:
    explicit BattlePanelTest(std::uint32_t responseStyle = 0)
        : GameOnDevice({.seed = 3, .now = 1'800'000'000, .guest = WREN}, responseStyle) {
        Start();
        EnterHome();
        // The battle can only be found once the home screen has loaded the game's data.
        _battle = GuildBattle::Find();
    }

    void Enter() {
        driver->Tap("Fight/Go");
        // Shown is 0 while the label is empty, so a positive number means that the line's data has
        // arrived.
        Until([this] { return driver->Sees("Dice/Roll") && Shown() > 0; });
        WaitSlowly(0.5f);
    }
    void AwaitRequest(const std::string& task, Where where = Where::current()) {
        // Counts requests since the start or the last ForgetRequests. If the same request was sent
        // earlier, forget it first, or this returns at once.
        Until([&] { return Sent(task) > 0; }, where, task);
    }

    game::model::BattleActions::LineFighters Fighters() const {
        return _battle.Rules().GetLineFighters(GuildId(), _battle.line);
    }
    std::int64_t Score() const { return _battle.Rules().GetLineScore(GuildId(), _battle.line).team1; }
    // The leading zero turns an empty label into 0 instead of an exception and doesn't change
    // other numbers: "0123" is read as 123.
    std::int64_t Shown() { return std::stoll("0" + driver->Text("Score/Own/Score")); }
    static std::int64_t GuildId() {
        return GameServices::Data(&game::model::Root::player, &game::model::Player::guildId);
    }

    void GivePoints(std::int64_t fighter, std::int64_t amount) {
        // This changes the server's world. The game learns of it from a later update, so callers
        // have to wait for the score.
        server.With(
            [&](server::World& world) { world.AddScore(_battle.battle->id, _battle.line, fighter, amount); });
    }

    /// Returns which emotion the fighter's face shows.
    static engine::NameHash Face(std::int64_t fighter) {
        auto* const hero = GameServices::GetService<IBattleHeroesProvider>()->GetHero(fighter, true);
        return hero->Owner().GetInChildren<HeroRenderer>()->Animator()->CurrentState("Emotion");
    }

    std::int64_t EndOfLine() const { return _battle.Rules().GetLineTimestamps(_battle.line).end; }
    void EndLineIn(std::int64_t seconds) {
        const std::int64_t before = EndOfLine();
        server.With([&](server::World& world) {
            const std::string id = std::to_string(_battle.battle->id);
            const std::int64_t begin = world.Now() + seconds - 7200 * (_battle.line + 1);
            world.Change(server::Json::Parse(R"({"battle_log": {")" + id + R"(": {"livets": )" +
                                             std::to_string(begin) + "}}}"),
                         server::World::Everybody);
        });
        // Returns only when the game knows the new end; until then, it would still count down to
        // the old one.
        Until([&] { return EndOfLine() != before; });
    }
    void AdvanceServerClock(std::int64_t seconds) {
        server.With([seconds](server::World& world) { world.Advance(seconds); });
    }
    /// Rolls shortly before the line's end. The server responds after the end.
    void RollAtEndOfLine(int face) {
        EndLineIn(4);
        server.With([face](server::World& world) { world.luck.dice.push_back({face, face, face}); });
        server.OverrideResponse("logged/battle/move", {.isHeld = true});
        driver->Tap("Dice/Roll");
        AwaitRequest("logged/battle/move");
        // Four seconds were left, so the clock is now one second past the end while the response
        // is still held.
        AdvanceServerClock(5);
        Until([this] { return driver->Sees("This line is over"); });
        EXPECT_THROW(driver->Tap("Dice/Roll"), engine::DriverError);
        server.RespondNormally();
        // Use `Until`, which gives the server real time to respond: the game gives up on late responses after
        // some seconds of its own time.
        Until([] { return GameServices::Data(&game::model::Root::battleMove) != nullptr; });
    }

    // The helpers read the line from here, so a test that changes it also redirects Score,
    // Fighters and GivePoints.
    GuildBattle _battle;
};

TEST_F(BattlePanelTest, RolledPointsWaitForTheDiceWhileOthersScore) {
    Enter();
    const std::int64_t before = Score();
    server.With([](server::World& world) { world.luck.dice.push_back(THREE_SWORDS); });
    driver->Tap("Dice/Roll");
    std::vector<std::int64_t> shown{Shown()};
    // Notes each new number on the screen. It runs at every poll, through the comma in the
    // conditions below, so even a number shown for one frame is recorded.
    const auto watch = [&] {
        if (Shown() != shown.back()) shown.push_back(Shown());
    };
    Until([&] { return watch(), Score() > before; });
    // Taken before anyone else scores, so the difference is exactly what the roll earned.
    const std::int64_t own = Score() - before;
    GivePoints(MATE, 7);
    GivePoints(RIVAL, 5);
    Until([&] { return watch(), driver->Sees("Flight/Sword"); });
    GivePoints(MATE, 2);
    Until([&] { return watch(), shown.back() == before + own + 9; });
    // The mate's 7 and 2 points appear while the dice roll and the sword flies, and the player's
    // own points come last, in one step. The rival's 5 never count here.
    EXPECT_EQ(shown, (std::vector{before, before + 7, before + 9, before + own + 9}));
}

TEST_F(BattlePanelTest, RankingIgnoresARollUntilTheDiceShowIt) {
    Enter();
    const auto places = [this] {
        std::vector<std::string> texts;
        for (const char* const plate : {"Left1", "Left2"})
            texts.push_back(driver->Text("Players/" + std::string(plate) + "/Name") + " " +
                            driver->Text("Players/" + std::string(plate) + "/Place/Number"));
        return texts;
    };
    const std::int64_t before = Score();
    const auto first = Fighters().team1.front();
    server.With([](server::World& world) { world.luck.dice.push_back(THREE_SWORDS); });
    driver->Tap("Dice/Roll");
    Until([&] { return Score() > before; });
    // Points for another fighter refresh the ranking while the game already knows the result of
    // the roll. That refresh mustn't reveal it.
    GivePoints(ValueOf(first->id), 7);
    Until([&] { return Shown() == before + 7; });
    EXPECT_EQ(places(), (std::vector{first->Name().value() + " 1", std::string("Wren 2")}));
    // The roll has to earn enough to overtake the leader even after the 7 extra points.
    Until([&] { return places() == std::vector{std::string("Wren 1"), first->Name().value() + " 2"}; });
}

TEST_F(BattlePanelTest, RankingKeepsChangesMadeDuringARoll) {
    Enter();
    const auto first = [this] { return driver->Text("Players/Right1/Name"); };
    const auto second = Fighters().team2.at(1);
    const std::int64_t before = Score();
    EXPECT_NE(first(), second->Name());
    server.With([](server::World& world) { world.luck.dice.push_back(THREE_SWORDS); });
    driver->Tap("Dice/Roll");
    Until([&] { return Score() > before; });
    // 40 points lift the second rival to the top. This change of places must show at once,
    // although the player's dice are still rolling.
    GivePoints(ValueOf(second->id), 40);
    Until([&] { return first() == second->Name(); });
    EXPECT_EQ(Shown(), before) << "the dice are still rolling";
    Until([&] { return Shown() > before; });
    // When the dice land, the ranking mustn't fall back to the order from before the roll.
    EXPECT_EQ(first(), second->Name());
}

TEST_F(BattlePanelTest, ScoreNeverDropsWhenAnUpdateArrivesWithTheResultOfARoll) {
    Enter();
    const std::int64_t before = Shown();
    server.With([](server::World& world) { world.luck.dice.push_back(THREE_SWORDS); });
    server.OverrideResponse("logged/battle/move", {.isHeld = true});
    driver->Tap("Dice/Roll");
    AwaitRequest("logged/battle/move");
    GivePoints(MATE, 7);
    server.RespondNormally();
    // A slow frame, after which the game receives both updates at once.
    std::this_thread::sleep_for(400ms);
    std::vector<std::int64_t> shown{before};
    const auto watch = [&] {
        if (Shown() != shown.back()) shown.push_back(Shown());
    };
    Until([&] { return watch(), Score() > before + 7; });
    // The mate's 7 points are in the score too, so they are subtracted to get the roll's share.
    const std::int64_t own = Score() - before - 7;
    // The extra frames would record a number that jumps up and falls back.
    for (int i = 0; i < 5; ++i) driver->Step(), watch();
    GivePoints(MATE, 2);
    Until([&] { return watch(), shown.back() == before + own + 9; });
    EXPECT_EQ(shown, (std::vector{before, before + 7, before + 9, before + own + 9}));
}

TEST_F(BattlePanelTest, PointsReceivedDuringARefusedRollAreShownAfterIt) {
    Enter();
    const std::int64_t before = Score();
    server.OverrideResponse("logged/battle/move", {.isHeld = true, .error = "not now"});
    driver->Tap("Dice/Roll");
    AwaitRequest("logged/battle/move");
    // These points belong to the player, so unlike a mate's they are held back while the roll is
    // unanswered. The refusal must release them, or the screen would stay 7 points behind.
    GivePoints(WREN, 7);
    Until([&] { return Score() > before; });
    driver->Step(2);
    EXPECT_EQ(Shown(), before);
    server.RespondNormally();
    Until([&] { return Shown() == before + 7; });
}

/// Tests rolls with servers that send a response in several parts.
class SplitRollResultTest : public BattlePanelTest,
                            public testing::WithParamInterface<server::GameServer::ResponseStyle> {
protected:
    // GetParam is static, so it can be used here although the parameter's base class is
    // constructed after BattlePanelTest.
    SplitRollResultTest() : BattlePanelTest(static_cast<std::uint32_t>(GetParam())) {}

    int Energy() { return std::stoi(driver->Text("TopBar/Bar/Energy")); }
};

TEST_P(SplitRollResultTest, ScoreAndEnergyWaitForTheDice) {
    Enter();
    const auto roll = [this](int face) {
        server.With([face](server::World& world) { world.luck.dice.push_back({face, face, face}); });
        driver->Tap("Dice/Roll");
    };
    const std::int64_t before = Shown();
    roll(THREE_SWORDS.front());
    // Stops at whichever comes first. If the score rises before the sword flies, the next line
    // fails instead of the wait running out.
    Until([&] { return Shown() > before || driver->Sees("Flight/Sword"); });
    EXPECT_EQ(Shown(), before);
    Until([&] { return Shown() > before && Shown() == Score(); });
    WaitSlowly(2);

    constexpr int THUNDER = 3;
    roll(THUNDER);
    driver->Step(5);
    // Read after the roll has started, so whatever the tap itself does to the energy isn't
    // mistaken for the result's effect.
    const int energy = Energy();
    Until([&] { return Energy() > energy; });
    EXPECT_TRUE(driver->Sees("Result/Plate"));
}

TEST_P(SplitRollResultTest, AutomaticRollsWaitForTheLevelUpPopup) {
    Enter();
    server.With([](server::World& world) {
        server::Player& player = *world.FindPlayer(WREN);
        const std::int64_t next = server::Number(server::At(player.own, {"player", "xp1"}));
        // Leaves the player one point short of the next level, so the first roll is enough to
        // reach it.
        world.Change(player, server::Nested({"player", "xp"}, next - 1));
        for (int i = 0; i < 3; ++i) world.luck.dice.push_back({1, 4, 1});
    });
    WaitSlowly(1);
    // Holding the button starts automatic rolls. Three results are queued, but only the first may
    // be used while the popup is open.
    driver->Press("Dice/Roll");
    WaitSlowly(0.7f);
    driver->Release();
    const auto isCelebrated = [] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::LevelUp); };
    Until(isCelebrated);
    WaitSlowly(3);
    EXPECT_TRUE(isCelebrated());
    EXPECT_EQ(Sent("logged/battle/move"), 1u);
}

INSTANTIATE_TEST_SUITE_P(Servers, SplitRollResultTest,
                         testing::Values(server::GameServer::ResponseStyle::DataFirst,
                                         server::GameServer::ResponseStyle::StatusFirst,
                                         server::GameServer::ResponseStyle::KeyByKey));

TEST_F(BattlePanelTest, QuickRollsShowTheirPointsOneByOne) {
    Enter();
    constexpr std::size_t ROLLS = 4;
    server.With([](server::World& world) {
        for (std::size_t i = 0; i < ROLLS; ++i) world.luck.dice.push_back({1, 1, 6});
    });
    std::vector<std::int64_t> shown{Shown()};
    const auto watch = [&] {
        if (Shown() != shown.back()) shown.push_back(Shown());
    };
    std::int64_t score = Score();
    std::size_t answered = 0;
    // Not every press has to start a roll, so the loop counts the requests that were sent instead
    // of its own rounds.
    while (answered < ROLLS) {
        driver->Press("Dice/Roll");
        driver->Release();
        driver->Step();
        // No game time passes until the response has arrived.
        Until([] { return GameServices::Gameplay()->RequestsInProgressCount() == 0; }, 0);
        if (const auto asked = Sent("logged/battle/move"); std::cmp_greater(asked, answered)) {
            // Waits without game time for the data as well, so the dice can't land during the
            // wait.
            Until([&] { return Score() > score; }, 0);
            score = Score();
            ++answered;
        }
        watch();
        // The list starts with the old score, so after three answers it may hold three numbers:
        // the old score and two results. The third roll's dice are still in the air.
        EXPECT_LE(shown.size(), std::max<std::size_t>(answered, 1)) << "shown before its dice have landed";
    }
    Until([&] { return watch(), Shown() == Score(); });
    // The old score and one number for each roll. Fewer would mean that two results were shown
    // together.
    EXPECT_EQ(shown.size(), ROLLS + 1);
}

TEST_F(BattlePanelTest, ScorePopupsKeepTheirPositions) {
    Enter();
    const auto pops = [this] {
        // The popups are told apart by their text, so each must have a different amount.
        std::map<std::string, float> places;
        for (engine::Node* const pop : driver->FindAll("ScoredLeft/ScoringUser/Pop"))
            places[pop->Find("Score")->Get<engine::Label>()->Text()] = pop->Parent()->WorldPosition().x;
        return places;
    };
    GivePoints(MATE, 7);
    Until([&] { return pops().size() == 1; });
    // Lets the popup reach its place before its position is noted.
    driver->Step(20);
    const float first = pops()["+7"];
    GivePoints(1011, 9);
    Until([&] { return pops().size() == 2; });
    const auto both = pops();
    // A second popup mustn't push the first one aside, and further down, the end of the first
    // mustn't move the second.
    EXPECT_EQ(both.at("+7"), first);
    Until([&] { return pops().size() == 1; });
    EXPECT_EQ(pops()["+9"], both.at("+9"));
    Until([&] { return pops().empty(); });
}

TEST_F(BattlePanelTest, NamePlateAppearsWithItsFighter) {
    driver->Tap("Fight/Go");
    // Doesn't use Enter, whose extra waiting would hide a plate that appears before its hero.
    Until([this] { return driver->Sees("Players/Right1"); });
    const std::int64_t leader = ValueOf(Fighters().team2.front()->id);
    // The hero has to be visible in the very frame in which the plate is first seen.
    EXPECT_FALSE(GameServices::GetService<IBattleHeroesProvider>()->GetHero(leader, true)->IsHidden());

    PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{FindCurrentBossEvent()->id});
    Until([] { return !PanelsManager::GetShowedPanel<BattlePanel>(PanelType::Battle); });
    EXPECT_TRUE(GameServices::GetService<IBattleHeroesProvider>())
        << "the boss event's scene provides the heroes now";
}

TEST_F(BattlePanelTest, NamePlateShowsThePlayersScoreAtAnyRank) {
    Enter();
    const auto untilPlateShowsScore = [this] {
        Until([this] {
            const auto me = _battle.Rules().GetFighterAtLine(WREN, _battle.line);
            // The player may not be among the line's fighters yet, so the pointer is checked
            // before its score is read.
            return me && driver->Sees("Players/Own") &&
                   driver->Text("Players/Own/Score") == std::to_string(ValueOf(me->score));
        });
    };
    constexpr std::int64_t CHLOE = 1005;
    GivePoints(CHLOE, 900);
    untilPlateShowsScore();
    // The plate follows the hero from its first frame on.
    const float height = driver->Find("Players/Own").WorldPosition().y;
    driver->Step();
    EXPECT_NEAR(driver->Find("Players/Own").WorldPosition().y, height, 30);
    // All the mates gain 400 points, which moves the player down the ranking. The plate must stay
    // and still show the place.
    for (const auto& mate : Fighters().team1)
        if (ValueOf(mate->id) != WREN) GivePoints(ValueOf(mate->id), 400);
    untilPlateShowsScore();
    EXPECT_TRUE(driver->Sees("Players/Own/Place"));

    driver->Tap("BottomMenu/Home");
    WaitSlowly(0.5f);
    // Other players own this line.
    ++_battle.line;
    PanelsManager::Show(PanelType::Battle,
                        BattlePanelConfig{.battleId = _battle.battle->id, .line = _battle.line});
    Until([this] { return driver->Sees("Players/Left1"); });
    // The player hasn't fought here yet, so there is no score to show. The first roll makes the
    // plate appear.
    EXPECT_FALSE(driver->Sees("Players/Own"));
    server.With([](server::World& world) { world.luck.dice.push_back(THREE_SWORDS); });
    driver->Tap("Dice/Roll");
    untilPlateShowsScore();
    EXPECT_FALSE(driver->Sees("Players/Own/Place")) << "only owners of the line have a place number";
}

TEST_F(BattlePanelTest, DiceCanRollAgainAfterEachResult) {
    Enter();
    // Face 2 is left out, since three of them open the critical attack instead of returning to the
    // dice.
    for (const int face : {3, 4, 5, 6, 1}) {
        SCOPED_TRACE(face);
        const std::int64_t before = Shown();
        server.With([face](server::World& world) { world.luck.dice.push_back({face, face, face}); });
        driver->Tap("Dice/Roll");
        WaitSlowly(5);
        // Compares two truths: the score must rise for swords and must not rise for the other
        // faces.
        EXPECT_EQ(Shown() > before, face == THREE_SWORDS.front());
    }
}

TEST_F(BattlePanelTest, DiceCanRollAgainAfterFailedOrLostRolls) {
    Enter();
    const auto rollAgain = [&] {
        // Earlier rolls have been counted already, so only a higher number proves that this tap
        // was accepted.
        const auto before = Sent("logged/battle/move");
        WaitSlowly(3);
        driver->Tap("Dice/Roll");
        Until([&] { return Sent("logged/battle/move") > before; });
    };
    server.OverrideResponse("logged/battle/move", {.error = "not now"});
    driver->Tap("Dice/Roll");
    Until([this] { return driver->Sees("not now"); });
    server.OverrideResponse("logged/battle/move", {.isHangingUp = true});
    rollAgain();
    // The game logged in when it started. Forgetting that lets the next line wait for the new
    // login after the lost connection.
    server.ForgetRequests();
    AwaitRequest("logged/player/init");
    Until([this] { return !driver->Sees("ReloadInfo/Cover"); });
    rollAgain();
}

TEST_F(BattlePanelTest, AttackBonusReplacesTheLastResultWhenTheBattleBegins) {
    const std::int64_t id = _battle.battle->id;
    server.With([id](server::World& world) {
        // The battle begins in 60 seconds, so the roll below still counts as one before the
        // battle.
        world.Change(server::Nested({"battle_log", std::to_string(id), "livets"}, world.Now() + 60),
                     server::World::Everybody);
        world.luck.dice.push_back(THREE_SWORDS);
    });
    Until([] { return !GuildBattle::Find().IsOn(); });
    PanelsManager::Show(PanelType::Battle, BattlePanelConfig{.battleId = id, .line = _battle.line});
    WaitFor("Dice/Roll");
    EXPECT_EQ(driver->Text("Result/Bonus/Face/Label"), "+10%") << "the mount's bonus";
    driver->Tap("Dice/Roll");
    UntilSeen("Result/Plate");
    driver->Wait(3);
    EXPECT_FALSE(driver->Sees("Result/Bonus/Face/Label"));
    // One second past the begin. The new bonus must take the place of the roll's result without
    // another tap.
    AdvanceServerClock(61);
    UntilSeen("Result/Bonus/Face/Label");
    EXPECT_EQ(driver->Text("Result/Bonus/Face/Label"), "+60%");
}

TEST_F(BattlePanelTest, EndOfTheLineHidesTheDiceAndRequestsTheLineUntilTheServerClosesIt) {
    Enter();
    EndLineIn(5);
    // With 5 seconds left, the screen already warns, but the dice and both buttons must still be
    // usable.
    Until([this] { return driver->Sees("Almost over!"); });
    EXPECT_TRUE(driver->Sees("Dice/Roll"));
    EXPECT_TRUE(driver->Sees("Share/Button"));
    EXPECT_TRUE(driver->Sees("AttackPoints/Open"));
    AdvanceServerClock(10);
    Until([this] { return driver->Sees("This line is over"); });
    driver->Step(2);
    EXPECT_NE(Face(WREN), engine::NameHash("Normal")) << "the heroes react at once";
    EXPECT_FALSE(driver->Sees("Dice/Roll"));
    EXPECT_FALSE(driver->Sees("Share/Button")) << "nobody can help there any more";
    EXPECT_FALSE(driver->Sees("AttackPoints/Open")) << "the points would count for another line";
    AwaitRequest("logged/battle/getline");
    Until([this] { return ValueOf(_battle.battle->finishedLinesCount) > _battle.line; });
    WaitSlowly(1.5f);
    const auto asked = Sent("logged/battle/getline");
    WaitSlowly(3);
    // Without an end to the requests, the count would grow during these three seconds.
    EXPECT_EQ(Sent("logged/battle/getline"), asked) << "the line is still requested";
}

TEST_F(BattlePanelTest, HeroesReactToTheEndOfTheLineWhenTheLastDiceHaveLanded) {
    Enter();
    const auto score = _battle.Rules().GetLineScore(GuildId(), _battle.line);
    // Puts the player's side exactly one point behind. With 30 to 20, the rival gets 11 and the
    // mate 0, which makes 30 to 31; with 20 to 30, they get 1 and 10, which gives the same.
    GivePoints(RIVAL, std::max<std::int64_t>(score.team1 - score.team2, 0) + 1);
    GivePoints(MATE, std::max<std::int64_t>(score.team2 - score.team1, 0));
    Until([this] { return Shown() == Score(); });
    EndLineIn(4);
    server.With([](server::World& world) { world.luck.dice.push_back(THREE_SWORDS); });
    driver->Tap("Dice/Roll");
    // The roll has won the line, but the screen doesn't show it yet.
    Until([this] { return Score() > Shown(); });
    AdvanceServerClock(5);
    Until([this] { return driver->Sees("This line is over"); });
    driver->Step(3);
    // A reaction now would give away the result, or show the wrong side as the winner.
    EXPECT_EQ(Face(WREN), engine::NameHash("Normal")) << "the roll decides the line";
    Until([this] { return Shown() == Score(); });
    EXPECT_EQ(Face(WREN), engine::NameHash("Happy"));
    EXPECT_EQ(Face(ValueOf(Fighters().team2.front()->id)), engine::NameHash("Crying"));
}

TEST_F(BattlePanelTest, RequestsARecentlyEndedLineUntilTheServerRefuses) {
    Enter();
    const auto asked = [this] { return Sent("logged/battle/getline"); };
    const auto before = asked();
    // The server itself doesn't know that the line is over, so it never closes it.
    const auto sendEnd = [this](int secondsAgo) {
        const std::int64_t end = GameServices::GetCurrentTimestamp() - secondsAgo;
        const std::int64_t begin = end - 7200 * (_battle.line + 1);
        // Goes to the game only and leaves the server's world as it is.
        server.SendRaw(R"({"battle_log": {")" + std::to_string(_battle.battle->id) + R"(": {"livets": )" +
                       std::to_string(begin) + "}}}");
    };
    // More than an hour ago, unlike the end sent later, which is one second ago and must lead to
    // repeated requests.
    sendEnd(3700);
    Until([this] { return driver->Sees("This line is over"); });
    WaitSlowly(2);
    EXPECT_EQ(asked(), before) << "the server may no longer have the battle";
    sendEnd(1);
    Until([&] { return asked() == before + 3; });
    server.OverrideResponse("logged/battle/getline",
                            {.error = "unknown line", .times = server::GameServer::ALWAYS});
    Until([this] { return driver->Sees("unknown line"); });
    const auto last = asked();
    // This update touches the line once more, which mustn't start the requests again after the
    // refusal.
    GivePoints(MATE, 1);
    WaitSlowly(3);
    EXPECT_EQ(asked(), last) << "the answer would be the same";
}

TEST_F(BattlePanelTest, LineThatTheServerForgetsDuringAPauseIsNotRequested) {
    Enter();
    driver->GetEngine().NotifyPause(true);
    driver->Step();
    AdvanceServerClock(30 * 3600);
    // Only requests sent after the pause should count, so this comes before the game continues.
    server.ForgetRequests();
    driver->GetEngine().NotifyPause(false);
    AwaitRequest("logged/battle/getbattle");
    Until([this] { return driver->Sees("This line is over"); });
    WaitSlowly(3);
    EXPECT_EQ(Sent("logged/battle/getline"), 0u);
}

TEST_F(BattlePanelTest, RollCountsEvenIfItsResponseArrivesAfterTheEndOfTheLine) {
    Enter();
    const std::int64_t before = Score();
    RollAtEndOfLine(THREE_SWORDS.front());
    EXPECT_GT(Score(), before);
    Until([this] { return Shown() == Score(); });
}

TEST_F(BattlePanelTest, CriticalAttackOpensEvenIfItsResponseArrivesAfterTheEndOfTheLine) {
    Enter();
    // Three of face 2 lead to a critical attack, which must open although the line is already
    // over.
    RollAtEndOfLine(2);
    Until([this] { return driver->Sees("CritAttack"); });
}

TEST_F(BattlePanelTest, LineKeepsItsFightersAfterAPause) {
    Enter();
    const std::size_t fighters = Fighters().team1.size() + Fighters().team2.size();
    // With only a few fighters, the loss of the others might not be noticed.
    EXPECT_GT(fighters, 5u);
    server.ForgetRequests();
    LeaveGameBriefly();
    AwaitRequest("logged/battle/getbattle");
    Until([this] { return driver->Sees("Dice/Roll") && driver->FindAll("ReloadInfo/Cover").empty(); });
    WaitSlowly(0.5f);
    driver->Tap("Dice/Roll");
    AwaitRequest("logged/battle/move");
    WaitSlowly(3);
    // The roll's response comes soon after the reload. It must be merged into the line and not
    // replace its fighters.
    EXPECT_EQ(Fighters().team1.size() + Fighters().team2.size(), fighters);
    Until([this] { return Shown() == Score(); });
}

TEST_F(BattlePanelTest, LateBattleResponseDoesNotLowerTheScore) {
    Enter();
    const std::int64_t before = Shown();
    server.ForgetRequests();
    server.OverrideResponse("logged/battle/getbattle", {.isHeld = true});
    LeaveGameBriefly();
    AwaitRequest("logged/battle/getbattle");
    GivePoints(MATE, 7);
    Until([&] { return Shown() == before + 7; });
    GivePoints(MATE, 1);
    // Waits for any change instead of the right number, so a wrong one is reported by the next
    // line.
    Until([&] { return Shown() != before + 7; });
    EXPECT_EQ(Shown(), before + 8);
    server.RespondNormally();
    Until([&] { return _battle.battle->wasFullUpdate; });
    WaitSlowly(0.2f);
    // The response was requested before the 8 points were scored, and it mustn't take them away.
    EXPECT_EQ(Shown(), before + 8);
    EXPECT_EQ(Score(), before + 8);
    // Points that come after the late response must still be added and shown.
    GivePoints(MATE, 2);
    Until([&] { return Shown() == before + 10; });
}

TEST_F(BattlePanelTest, ClosedScreenIgnoresALateBattleResponse) {
    ASSERT_FALSE(_battle.battle->wasFullUpdate) << "the screen wouldn't request the battle";
    server.OverrideResponse("logged/battle/getbattle", {.isHeld = true});
    const auto asked = Sent("logged/battle/getbattle");
    driver->Tap("Fight/Go");
    Until([&] { return Sent("logged/battle/getbattle") > asked; });
    const engine::Node& panel = driver->Find("Panels/Battle");
    const std::string shown = driver->Text("Score/Own/Score");
    driver->Tap("BottomMenu/Home");
    WaitSlowly(0.5f);
    GivePoints(MATE, 7);
    server.RespondNormally();
    Until([this] { return _battle.battle->wasFullUpdate; });
    WaitSlowly(2);
    EXPECT_FALSE(panel.IsActive());
    // The label is read through the panel's node because the panel is hidden now. Its text must
    // not have changed while it was closed.
    EXPECT_EQ(panel.Find("Content/Score/Own/Score")->Get<engine::Label>()->Text(), shown);
    Enter();
    EXPECT_EQ(Shown(), Score());
}

TEST_F(BattlePanelTest, FirstLineDataIsNotShownAsNewScores) {
    // Hold back the response to the home screen's own request for the line.
    server.OverrideResponse("logged/battle/getline", {.isHeld = true});
    Start();
    Until([this] { return driver->Sees("Fight/Go"); });
    // The game was started a second time in this test, so the battle found by the fixture belongs
    // to the previous run.
    _battle = GuildBattle::Find();
    GivePoints(MATE, 7);
    PanelsManager::Show(PanelType::Battle,
                        BattlePanelConfig{.battleId = _battle.battle->id, .line = _battle.line});
    Until([this] { return driver->Sees("Battle/Content/Waiting"); });
    WaitSlowly(0.5f);
    EXPECT_EQ(driver->Text("Score/Own/Score"), "");
    EXPECT_FALSE(driver->Sees("Players/Left1"));
    EXPECT_TRUE(driver->Sees("Dice/Roll"));
    server.RespondNormally();
    const auto hasScored = [this] { return driver->Sees("ScoringUser"); };
    // Also stops at a popup, so a wrong one is reported at once instead of being missed.
    Until([&] { return hasScored() || Shown() > 0; });
    EXPECT_FALSE(hasScored());
    WaitSlowly(0.5f);
    EXPECT_FALSE(hasScored());
    EXPECT_EQ(Shown(), Score());
    EXPECT_FALSE(driver->Sees("Battle/Content/Waiting"));
    // Popups must work again for points that really are new.
    GivePoints(MATE, 2);
    Until(hasScored);
}

TEST_F(BattlePanelTest, ScoreIsEmptyUntilTheServerHasSentTheLine) {
    const std::string battle = std::to_string(_battle.battle->id);
    const std::int64_t begin = ValueOf(_battle.battle->liveTimestamp);
    const auto whole = server::Nested({"battle_log", battle, "livets"}, begin);
    // An empty label means that the score is unknown, while "0" means that the line is known and
    // nobody has scored. Only the last response tells the game about the battle.
    const struct {
        server::GameServer::ResponseOverride answer;
        const char* score;
    } CASES[] = {{{.error = "not now"}, ""},
                 {{.isBare = true}, ""},
                 // The response contains the battle, but no fighters.
                 {{.isBare = true, .more = whole}, "0"}};
    // The list of battles contains no lines, so receiving it again mustn't show a score.
    const std::int32_t updates = _battle.battle->battleUpdates;
    GameServices::Gameplay()->battleActions.GetBattlesList();
    Until([&] { return _battle.battle->battleUpdates > updates; });
    for (const auto& [answer, score] : CASES) {
        UntilAnswered();
        // Each round has to wait for its own request, not for one left over from the round before.
        server.ForgetRequests();
        server.OverrideResponse("logged/battle/getbattle", answer);
        PanelsManager::Show(PanelType::Battle, BattlePanelConfig{.battleId = _battle.battle->id, .line = 0});
        AwaitRequest("logged/battle/getbattle");
        UntilAnswered();
        WaitSlowly(0.5f);
        EXPECT_EQ(driver->Text("Score/Own/Score"), score);
        EXPECT_FALSE(driver->Sees("Battle/Content/Waiting"));
        driver->Tap("BottomMenu/Home");
        WaitSlowly(0.5f);
    }
}

TEST_F(BattlePanelTest, OpeningAnotherBattleClearsThePreviousOne) {
    constexpr std::int64_t YESTERDAY = 9000;
    Enter();
    driver->Tap("BottomMenu/Home");
    WaitSlowly(0.5f);
    // While the response is held, the screen has nothing to show for the other battle, so whatever
    // is visible would come from the first one.
    server.OverrideResponse("logged/battle/getbattle", {.isHeld = true});
    PanelsManager::Show(PanelType::Battle, BattlePanelConfig{.battleId = YESTERDAY, .line = 1});
    WaitSlowly(1);
    EXPECT_TRUE(driver->Sees("Battle/Content/Score"));
    EXPECT_EQ(driver->Text("Score/Own/Score"), "");
    for (const char* const former : {"Players/Left1", "Players/Right1", "Clock/Timer/Face", "Dice/Roll"})
        EXPECT_FALSE(driver->Sees(former)) << former;
    server.RespondNormally();
    Until([this] { return Shown() > 0; });
}

TEST_F(BattlePanelTest, UsingAttackPointsCollectsTheGiftAndHidesTheList) {
    Enter();
    driver->Tap("AttackPoints/Open");
    WaitSlowly(0.5f);
    EXPECT_EQ(driver->Text("Reward/Amount"), "120");
    driver->Tap("AttackPoints/Use");
    AwaitRequest("logged/player/collectgift");
    Until([this] { return !driver->Sees("AttackPoints/Use"); });
    EXPECT_FALSE(driver->Sees("AttackPoints/Open"));
    EXPECT_FALSE(driver->Sees("Points for your line"));
}

TEST_F(BattlePanelTest, PremiumAttackPointsRequireThePremiumPass) {
    ChangePlayer(R"({"gifts": {"303": {"del": 1}}, "player": {"spass": {"pts": 1050}}})");
    Enter();
    driver->Tap("AttackPoints/Open");
    WaitSlowly(0.5f);
    // The list has several buttons of the same name, and the second one is the premium one.
    const auto usePremium = [this] { driver->Tap(*driver->FindAll("AttackPoints/Use").at(1)); };
    usePremium();
    WaitFor(PanelType::SeasonPassBuyPanel);
    driver->Tap("SeasonPassBuy/Window/Close");
    Until([this] { return !driver->Sees("SeasonPassBuy/Window"); });
    // The value lies beyond the test's clock, which starts at 1800000000, and the lock must
    // disappear with it.
    ChangePlayer(R"({"player": {"spass": {"ex": 2000000000}}})");
    Until([this] { return !driver->Sees("Lock/Icon"); });
    const std::int64_t score = Score();
    usePremium();
    Until([&] { return Score() == score + 300; });
}

TEST_F(BattlePanelTest, AttackPointsCanBeUsedAfterTheServerHasSentTheTiersAgain) {
    ChangePlayer(R"({"gifts": {"303": {"del": 1}}, "player": {"spass": {"pts": 1050}}})");
    Enter();
    driver->Tap("AttackPoints/Open");
    // The list is already open when the tiers are replaced, so its buttons must not depend on the
    // old ones.
    SendAgain("static_seasonpasses");
    driver->Step(2);
    const std::int64_t score = Score();
    driver->Tap(*driver->FindAll("AttackPoints/Use").at(0));
    Until([&] { return Score() == score + 150; });
}

TEST_F(BattlePanelTest, TapClosesThePreview) {
    PanelsManager::Show(
        PanelType::Battle,
        BattlePanelConfig{.battleId = _battle.battle->id, .line = _battle.line, .isPreview = true});
    Until([this] { return driver->Sees("Battle/Content/Score"); });
    WaitSlowly(1);
    // The preview covers the menu, so the driver can't tap the button.
    EXPECT_THROW(driver->Tap("BottomMenu/Home"), engine::DriverError);
    EXPECT_FALSE(driver->Sees("Dice/Roll"));
    EXPECT_FALSE(driver->Sees("Content/Share/Button"));
    driver->Tap("Watching/Tap");
    WaitSlowly(1);
    EXPECT_FALSE(driver->Sees("Battle/Content/Score"));
    // The same screen must work as usual after a preview, with dice and menu.
    driver->Tap("Fight/Go");
    WaitSlowly(1);
    EXPECT_TRUE(driver->Sees("Dice/Roll"));
    driver->Tap("BottomMenu/Home");
}

TEST_F(BattlePanelTest, OldBattleIsLoadedAgainWhenThePlayerReturnsToIt) {
    Enter();
    const std::int64_t id = _battle.battle->id;
    // Leaves the battle through the shop, so that the back button returns to it later.
    driver->Tap("BottomMenu/Shop");
    WaitFor(PanelType::Shop);
    driver->GetEngine().NotifyPause(true);
    driver->Step();
    AdvanceServerClock(30 * 3600);
    driver->GetEngine().NotifyPause(false);
    UntilReloaded();
    // The reload has dropped the old battle, so the screen can't fill itself from memory.
    Until([id] { return !FindBattle(id); });
    driver->PressBack();
    // A positive score proves that the battle was requested again.
    Until([this] { return Shown() > 0; });
    EXPECT_TRUE(GameServices::LocalData()->observedBattles.empty())
        << "or the game would show the clothes from that day";
}

}  // namespace
}  // namespace client
