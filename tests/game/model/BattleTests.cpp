/*
 * Checks how a tree of battle data, filled from JSON, answers questions about scores, rankings,
 * line times, event lists and rewards. Most tests start from the same world, merge a small JSON
 * update with Receive and then query the rules object of battle 50 or boss event 60. Updates add
 * up within a test, so the order of the Receive calls matters, while GoogleTest builds a new
 * fixture, and with it a new tree, for each test. Times are passed in as plain seconds, except
 * near the end, where the services fixture supplies a clock that is moved by hand.
 */
#include <gtest/gtest.h>

#include "framework/core/ITutorialStatus.h"
#include "game/model/BattleActions.h"
#include "game/model/BattleLog.h"
#include "game/model/BattleMove.h"
#include "game/model/BossEventActions.h"
#include "game/model/BossEvents.h"
#include "game/model/ControlNodes.h"
#include "game/model/OnlinePlayers.h"
#include "game/model/Root.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/framework/ui/TestLocalization.h"

namespace game::model {
namespace {

using framework::ReadTree;
using Ids = std::vector<std::int64_t>;
using GuildId = std::optional<std::int64_t>;

constexpr std::int64_t FIRST_GUILD = 7;
constexpr std::int64_t SECOND_GUILD = 9;
constexpr std::int64_t OTHER_GUILD = 3;

/// Battle 50 has three lines of 600 seconds. They end at 1600, 2200 and 2800.
constexpr std::string_view WORLD = R"({"battle_log":{
    "50":{"guild1":7,"guild2":9,"livets":1000,"linesec":600,"linescnt":3,"r1":4,"r2":2,
        "fprv1":[1,2],"fprv2":[3],"fighters":{
        "0":[{"id":1,"tm":1,"ow":1,"sc":40,"shc":5,"shc_ts":30},{"id":2,"tm":1,"ow":0,"sc":90},
             {"id":3,"tm":2,"ow":1,"sc":70,"shc":2,"shc_ts":10},{"id":-4,"ow":1,"sc":999,"shc":99}],
        "2":[{"id":3,"ow":0,"sc":20,"shc":3,"shc_ts":20},{"id":1,"tm":1,"ow":0,"sc":10},
             {"id":5,"tm":1,"ow":1},{"id":6,"tm":1,"ow":1,"sc":-5}]}},
    "60":{"typ":"event","livets":5000,"endts":9000,"fighters":{
        "0":[{"id":1,"sc":1000},{"id":2,"tm":1,"sc":800},{"id":3,"sc":600},{"id":4,"ow":1,"sc":1}]}}}})";

// Starts each test with the two battles of WORLD already merged. The root member is initialized
// before the constructor body runs, so Receive can use it there.
class BattleTest : public testing::Test {
protected:
    BattleTest() { Receive(WORLD); }

    // Parses the JSON into a temporary tree and merges that into the lasting one, so an update
    // needs to name just what changes. A failed ASSERT leaves only this helper, and the calling
    // test goes on.
    void Receive(std::string_view json) { ASSERT_TRUE(root.Update(*ReadTree<Root>(json))); }
    // The battle must be in the log, because the result is dereferenced without a check.
    const Battle& Get(std::int64_t id) const { return *root.battleLog->GetBattle(id); }
    // Works only while battle 50 is an ordinary battle. After its type changes to an event, a test
    // has to ask for BossEventActions instead.
    const BattleActions& Rules() const { return *Get(50).GetActions<BattleActions>(); }
    const BossEventActions& BossRules() const { return *Get(60).GetActions<BossEventActions>(); }

    // Keeps the order of the fighters, so comparing the ids also checks the ranking.
    static Ids IdsOf(const BattleActionsBase::FighterList& fighters) {
        Ids ids;
        for (const auto& fighter : fighters) ids.push_back(ValueOf(fighter->id));
        return ids;
    }

    Root root;
};

// A viewer from guild 9 sees both sides swapped. A viewer from another guild, or without a guild,
// gets the stored order, with guild 7 first.
TEST_F(BattleTest, PlayersGuildComesFirst) {
    const struct {
        GuildId myGuild;
        bool isMine;
        std::int64_t guild1, guild2;
        TeamScores line, result;
        Ids team1, team2;
        std::size_t previews1;
    } CASES[] = {
        {FIRST_GUILD, true, 7, 9, {130, 1069}, {4, 2}, {1, 2}, {3, -4}, 2},
        {SECOND_GUILD, true, 9, 7, {1069, 130}, {2, 4}, {3, -4}, {1, 2}, 1},
        {OTHER_GUILD, false, 7, 9, {130, 1069}, {4, 2}, {1, 2}, {3, -4}, 2},
        {std::nullopt, false, 7, 9, {130, 1069}, {4, 2}, {1, 2}, {3, -4}, 2},
    };
    for (const auto& c : CASES) {
        SCOPED_TRACE(c.myGuild.value_or(0));
        EXPECT_EQ(Rules().IsMyBattle(c.myGuild), c.isMine);
        EXPECT_EQ(Rules().GetGuild1(c.myGuild, true), c.guild1);
        EXPECT_EQ(Rules().GetGuild2(c.myGuild, true), c.guild2);
        // With false as the second argument the sides are not swapped, so guild 9 stays second
        // even for its own members.
        EXPECT_EQ(Rules().GetGuild2(c.myGuild, false), SECOND_GUILD);
        EXPECT_EQ(Rules().GetLineScore(c.myGuild, 0), c.line);
        EXPECT_EQ(Rules().GetResult(c.myGuild), c.result);
        EXPECT_EQ(IdsOf(Rules().GetTeams(c.myGuild, 0).team1), c.team1);
        EXPECT_EQ(IdsOf(Rules().GetTeams(c.myGuild, 0).team2), c.team2);
        EXPECT_EQ(Rules().GetHeroPreviews1(c.myGuild).size(), c.previews1);
        // The world has three previews in total, two for guild 7 and one for guild 9, so the
        // second side has whatever the first one lacks.
        EXPECT_EQ(Rules().GetHeroPreviews2(c.myGuild).size(), 3 - c.previews1);
    }
    EXPECT_TRUE(Rules().GetTeams(FIRST_GUILD, 1).team1.empty());
}

// "finline" counts finished lines, so 1 refers to the line with index 0. For that line the sums
// sent by the server replace 130 and 1069, and they are swapped for guild 9 like other scores.
TEST_F(BattleTest, LastFinishedLineUsesTheServersScoreSums) {
    Receive(R"({"battle_log":{"50":{"finline":1,"sum1":500,"sum2":600}}})");
    EXPECT_EQ(Rules().GetLineScore(FIRST_GUILD, 0), (TeamScores{500, 600}));
    EXPECT_EQ(Rules().GetLineScore(SECOND_GUILD, 0), (TeamScores{600, 500}));
    EXPECT_EQ(Rules().GetLineScore(SECOND_GUILD, 2), (TeamScores{20, 5}));
}

TEST_F(BattleTest, LineTimesFollowFromStartAndDuration) {
    const struct {
        std::int64_t now;
        bool isFinished0, isFinished2, isSkirmish0, isSkirmish2;
        std::optional<std::int64_t> nextEnd;
    } CASES[] = {
        {999, false, false, false, false, 1600}, {1000, false, false, true, true, 1600},
        {1599, false, false, true, true, 1600},  {1600, true, false, false, true, 2800},
        {2799, true, false, false, true, 2800},  {2800, true, true, false, false, std::nullopt},
    };
    for (const auto& c : CASES) {
        SCOPED_TRACE(c.now);
        EXPECT_EQ(Rules().IsLineFinished(0, c.now), c.isFinished0);
        EXPECT_EQ(Rules().IsLineFinished(2, c.now), c.isFinished2);
        EXPECT_EQ(Rules().IsSkirmishModeActive(0, c.now), c.isSkirmish0);
        EXPECT_EQ(Rules().IsSkirmishModeActive(2, c.now), c.isSkirmish2);
        EXPECT_EQ(Rules().TryGetNextLineEndTimestamp(c.now), c.nextEnd);
    }
    EXPECT_EQ(Rules().GetEndTimestamp(), 2800);
    EXPECT_EQ(Rules().GetLinesOrder(), (std::vector<std::int32_t>{2, 0}));
    Receive(R"({"battle_log":{"50":{"finline":2}}})");
    EXPECT_TRUE(Rules().IsLineFinished(1, 0));
    EXPECT_FALSE(Rules().IsLineFinished(2, 0));
    EXPECT_EQ(Battle().Actions().GetEndTimestamp(), 0);
}

TEST_F(BattleTest, ReferenceToTheRulesReflectsLaterUpdates) {
    const BattleActions& rules = Rules();
    EXPECT_EQ(rules.GetMyScore(1).champion, 50);
    Receive(R"({"battle_log":{"50":{"fighters":{"0":[{"id":1,"sc":45}]}}}})");
    EXPECT_EQ(rules.GetMyScore(1).champion, 55);
    // A new type gives the battle other rules, so the old reference is not used after this update.
    Receive(R"({"battle_log":{"50":{"typ":"event"}}})");
    EXPECT_NE(Get(50).GetActions<BossEventActions>(), nullptr);
}

TEST_F(BattleTest, RanksTheFightersOfALine) {
    // Only fighters with "ow" set are shown, and the rest are just counted. Guild 9 has player 3
    // alone, who is not an owner, so its list is empty and the count is 1.
    const auto shown = Rules().GetLineFighters(SECOND_GUILD, 2);
    EXPECT_EQ(IdsOf(shown.team1), Ids{});
    EXPECT_EQ(shown.addTeam1, 1);
    EXPECT_EQ(IdsOf(shown.team2), (Ids{6, 5}));
    EXPECT_EQ(shown.addTeam2, 1);
    EXPECT_EQ(IdsOf(Rules().GetRankedFighters(FIRST_GUILD, 2).team1), (Ids{5, 6, 1}));

    // Ids 1 to 5 have no "tm" and share one team, with the scores 50, 40, 30, 20 and 10 in ranked
    // order. Player 9 is alone on the other side and so takes first place there.
    Receive(R"({"battle_log":{"50":{"fighters":{"1":[{"id":1,"sc":10},{"id":2,"sc":50},{"id":3,"sc":40},
        {"id":4,"sc":30},{"id":5,"sc":20},{"id":9,"tm":1,"sc":1}]}}}})");
    const struct {
        // The delayed score is subtracted before the place is looked up. The expected place is
        // that of the first listed score which is not higher: player 3 has 40, so a delay of 9 or
        // 10 gives 31 or 30 and stops at the 30 in third place, and 25 gives 15 and stops at the
        // 10 in fifth. A delay of 31 leaves 9, below all the scores, which gives 0, as for the
        // unknown player 8.
        std::int64_t playerId, delayedScore;
        std::int32_t place;
    } CASES[] = {{3, 0, 2}, {3, 9, 3}, {3, 10, 3}, {3, 25, 5}, {3, 31, 0}, {2, 0, 1}, {9, 0, 1}, {8, 0, 0}};
    for (const auto& c : CASES)
        for (const GuildId myGuild : {FIRST_GUILD, SECOND_GUILD})
            EXPECT_EQ(Rules().GetPlace(myGuild, 1, c.playerId, c.delayedScore), c.place)
                << c.playerId << " " << c.delayedScore;
}

TEST_F(BattleTest, BestPlayersAreRecalculatedAfterEachUpdate) {
    // Players 2 and 3 both have 90 points, the latter as 70 + 20, and player 2 is expected to win
    // the tie. Fighter -4 has 999 points and 99 shields but is left out, since its id is negative.
    EXPECT_EQ(Rules().GetBestChampionScore().playerId, 2);
    EXPECT_EQ(Rules().GetBestChampionScore().score, 90);
    // Players 1 and 3 have crushed five shields each, but player 3 finished earlier, at 20.
    EXPECT_EQ(Rules().GetBestTankScore().playerId, 3);
    EXPECT_EQ(Rules().GetBestTankScore().score, 5);
    EXPECT_EQ(Rules().GetMyScore(1).champion, 50);
    EXPECT_EQ(Rules().GetMyScore(-4).champion, 0);
    EXPECT_EQ(Rules().LineOwnerIndex(1), 0);
    EXPECT_EQ(Rules().LineOwnerIndex(5), 2);
    EXPECT_EQ(Rules().LineOwnerIndex(2), -1);

    // Player 1 now has 40 + 60 = 100 points and 5 + 1 = 6 shields, so a best player kept from
    // before the update would be wrong.
    Receive(R"({"battle_log":{"50":{"fighters":{"2":[{"id":1,"sc":60,"shc":1,"shc_ts":40}]}}}})");
    EXPECT_EQ(Rules().GetBestChampionScore().playerId, 1);
    EXPECT_EQ(Rules().GetBestTankScore().score, 6);
    // A screen may still hold the battle after the tree has been cleared.
    const auto battle = root.battleLog->GetBattle(50);
    root.Clear();
    EXPECT_EQ(battle->GetActions<BattleActions>()->GetBestTankScore().playerId, 0);
}

// The event ends at 9000, so skirmish mode starts at 9000 - 1800 = 7200. At 9000 itself the mode
// is over but the event is not yet finished, unlike a battle line, which is finished in its end
// second.
TEST_F(BattleTest, BossEventHasOneTeamAndSkirmishInItsLastHalfHour) {
    const struct {
        std::int64_t now;
        bool isFinished, isSkirmish;
    } CASES[] = {{4999, false, false}, {7199, false, false}, {7200, false, true},
                 {8999, false, true},  {9000, false, false}, {9001, true, false}};
    for (const auto& c : CASES) {
        EXPECT_EQ(BossRules().IsLineFinished(0, c.now), c.isFinished) << c.now;
        EXPECT_EQ(BossRules().IsSkirmishModeActive(0, c.now), c.isSkirmish) << c.now;
    }
    for (const GuildId myGuild : {GuildId(SECOND_GUILD), GuildId(-1), GuildId()}) {
        // All four fighters belong to one team, even the one with "tm" set, so the score is 1000 +
        // 800 + 600 + 1 = 2401 against 0 for every viewer.
        EXPECT_EQ(BossRules().GetLineScore(myGuild, 0), (TeamScores{2401, 0}));
        EXPECT_EQ(BossRules().GetTeams(myGuild, 0).team1.size(), 4u);
    }
    // With 300 points held back, player 1 counts as 700 and falls between 800 and 600. Player 4
    // leads with a single point because of "ow".
    EXPECT_EQ(IdsOf(BossRules().GetFighters(1, 300)), (Ids{4, 2, 1, 3}));
    EXPECT_EQ(BossRules().GetPlace({}, 0, 1, 300), 4);
    // This end time does not fit into a signed 32-bit integer, so it must stay 64 bits wide all
    // the way from the JSON.
    Receive(R"({"battle_log":{"60":{"endts":4102444800}}})");
    EXPECT_EQ(BossRules().GetEndTimestamp(), 4102444800);
}

// Running and future battles come first, ordered by their end, followed by at most one finished
// battle, the latest. Boss events are listed only until they end. A battle or event still counts
// as running in its end second: battle 4 ends at 150 and leads the list at 150.
TEST_F(BattleTest, ListsActiveFinishedAndFutureBattles) {
    // "del" takes the two battles of the world out of the log, so only the new ones are listed.
    // The type "Event" with a capital letter does not make battle 4 a boss event.
    Receive(R"({"battle_log":{"50":{"del":1},"60":{"del":1},
        "1":{"guild1":7,"livets":300,"linesec":100,"linescnt":1},
        "2":{"guild2":7,"livets":200,"linesec":100,"linescnt":1},
        "3":{"guild1":7,"livets":100,"linesec":20,"linescnt":1},
        "4":{"guild2":7,"livets":100,"linesec":50,"linescnt":1,"typ":"Event"},
        "5":{"guild1":8,"livets":100,"linesec":500,"linescnt":1},
        "11":{"typ":"event","livets":250,"endts":400},"12":{"typ":"event","livets":150,"endts":300},
        "13":{"typ":"event","livets":100,"endts":180},"14":{"typ":"event","livets":100,"endts":190}}})");
    const BattleLog& log = *root.battleLog;
    const struct {
        std::int64_t now;
        Ids battles, events;
        std::size_t finishedEvents, futureEvents;
    } CASES[] = {
        {99, {3, 4, 2, 1}, {13, 14, 12, 11}, 0, 4},
        {150, {4, 2, 1, 3}, {13, 14, 12, 11}, 0, 1},
        {300, {2, 1, 4}, {12, 11}, 2, 0},
        {301, {1, 2}, {11}, 3, 0},
        {401, {1}, {}, 4, 0},
    };
    for (const auto& c : CASES) {
        SCOPED_TRACE(c.now);
        EXPECT_EQ(log.GetBattlesOrder(7, c.now), c.battles);
        EXPECT_EQ(log.GetCurrentBattle(7, c.now), c.battles.front());
        EXPECT_EQ(log.GetBossEventsOrder(c.now), c.events);
        EXPECT_EQ(log.GetFinishedBossEvents(c.now).size(), c.finishedEvents);
        EXPECT_EQ(log.GetFutureEvents(c.now).size(), c.futureEvents);
    }
    // Future events are ordered by the nearest start, 150 before 250, and finished ones by the
    // latest end, 190 before 180.
    EXPECT_EQ(log.GetFutureEvents(120).front()->id, 12);
    EXPECT_EQ(log.GetFinishedBossEvents(200).front()->id, 14);
    // These battles all leave one guild out, and asking for guild 0 must not match the gap.
    EXPECT_TRUE(log.GetBattlesOrder(0, 99).empty());
    EXPECT_EQ(log.GetCurrentBossEvent(401), std::nullopt);

    root.Clear();
    EXPECT_TRUE(log.GetFinishedBossEvents(401).empty());
}

// The rows share battle 50 and build on each other, so their order matters. The third sends a
// single line and still counts as full after the second has brought all three. The last one has no
// fighters and does not count.
TEST_F(BattleTest, UpdateCountsAsFullIfAllLinesHaveArrived) {
    const struct {
        const char* battle;
        bool wasFull;
    } CASES[] = {{R"({"fighters":{"0":[],"1":[]}})", false},
                 {R"({"fighters":{"0":[],"1":[],"2":[]}})", true},
                 {R"({"fighters":{"1":[]}})", true},
                 {R"({"r1":5})", false}};
    for (const auto& c : CASES) {
        Receive(R"({"battle_log":{"50":)" + std::string(c.battle) + "}}");
        EXPECT_EQ(Get(50).wasFullUpdate, c.wasFull) << c.battle;
    }
}

// Scores can arrive before or after the event itself, and neither order makes the list complete.
// It takes one update that has both the event's data and its fighters, and later score updates do
// not undo this.
TEST_F(BattleTest, BossEventFightersAreIncompleteUntilFullyListed) {
    const std::string_view event = R"({"battle_log":{"61":{"typ":"event","livets":5000,"endts":9000}}})";
    const std::string_view scores = R"({"battle_log":{"61":{"fighters":{"0":[{"id":3,"sc":5}]}}}})";
    for (const bool areScoresFirst : {false, true}) {
        Receive(areScoresFirst ? scores : event);
        Receive(areScoresFirst ? event : scores);
        EXPECT_FALSE(Get(61).AreFightersLoaded()) << areScoresFirst;
        Receive(scores);
        EXPECT_FALSE(Get(61).AreFightersLoaded()) << areScoresFirst;
        Receive(R"({"battle_log":{"61":{"typ":"event","endts":9000,"fighters":{"0":[{"id":1}]}}}})");
        EXPECT_TRUE(Get(61).AreFightersLoaded()) << areScoresFirst;
        Receive(scores);
        EXPECT_TRUE(Get(61).AreFightersLoaded()) << areScoresFirst;
        // Without the removal, the second round would start with a list that is already loaded.
        root.battleLog->Remove(61);
    }
}

// Marking the fighters as dirty removes nobody by itself. They go when a full list arrives without
// them: for a battle that means all its lines, for a boss event the fighters together with
// "endts".
TEST_F(BattleTest, FullUpdateAfterReloadRemovesMissingFighters) {
    root.battleLog->MarkAllBattleFightersDirty();
    Receive(R"({"battle_log":{"50":{"fighters":{"0":[{"id":2,"sc":95}]}},
        "60":{"fighters":{"0":[{"id":3,"sc":700}]}}}})");
    EXPECT_NE(Rules().GetFighterAtLine(1, 0), nullptr) << "this is only a new score, not the full list";
    EXPECT_NE(BossRules().GetFighterAtLine(1, 0), nullptr);
    Receive(R"({"battle_log":{"50":{"fighters":{"0":[{"id":2}],"1":[],"2":[{"id":1}]}},
        "60":{"endts":9000,"fighters":{"0":[{"id":3}]}}}})");
    EXPECT_EQ(Rules().GetFighterAtLine(1, 0), nullptr);
    EXPECT_EQ(BossRules().GetFighterAtLine(1, 0), nullptr);
    EXPECT_EQ(root.battleLog->GetAnyBattleFighter(1), *Get(50).lines->Value().Find(2)->get()->Find(1));
    EXPECT_EQ(root.battleLog->GetAnyBattleFighter(77), nullptr);
}

// The second message leaves out "type" and "val". A plain merge would keep 6 and 1 from the roll
// before.
TEST_F(BattleTest, NewRollResetsTypeAndAmount) {
    Receive(R"({"move":{"slots":[6,6,6],"type":6,"val":1}})");
    Receive(R"({"move":{"slots":[1,1,6]}})");
    EXPECT_EQ(ValueOf(root.battleMove->type), RollSlotType::None);
    EXPECT_EQ(ValueOf(root.battleMove->amount), 0);
}

TEST_F(BattleTest, OnlyListedPlayersAreOnline) {
    Receive(R"({"onids":[4,5]})");
    EXPECT_TRUE(root.onlinePlayers->IsOnline(5));
    EXPECT_FALSE(root.onlinePlayers->IsOnline(6));
}

// The opponent is the second of the three numbers.
TEST_F(BattleTest, ReadsWhoWasAttackedCritically) {
    Receive(R"({"battle_log":{"50":{"critrel":[12,34,56]}}})");
    EXPECT_EQ(Get(50).critAttack->opponentId, 34);
}

TEST_F(BattleTest, ReadsBossEventsAndTheirRewards) {
    Receive(R"({"boss_events":[{"id":1,"startts":10},{"id":2,"startts":20}],
        "static_bosseventrewards":[{"no":1,"reward":{}},{"no":2},{"no":2,"reward":{}}]})");
    // An event that starts at exactly the given time is no longer a future one, so only event 2 is
    // left.
    ASSERT_EQ(root.bossEvents->GetFutureEvents(10).size(), 1u);
    // Two rewards have the number 2, and the first in the list is returned, even though it has no
    // content.
    EXPECT_EQ(root.bossEventRewards->Get(2), root.bossEventRewards->Value()[1]);
    EXPECT_EQ(root.bossEventRewards->Get(3), nullptr);
}

// The streak is over in the very second of "expts". Without that field it does not expire.
TEST_F(BattleTest, BossEventStreakEndsWhenItExpires) {
    Receive(R"({"boss_event_streak":{"60":{"multiplier":1.5,"expts":100},"61":{"multiplier":2}}})");
    EXPECT_FLOAT_EQ(root.bossEventStreaks->GetBossEventStreak(60, 99)->multiplier->Value(), 1.5f);
    EXPECT_EQ(root.bossEventStreaks->GetBossEventStreak(60, 100), nullptr);
    EXPECT_NE(root.bossEventStreaks->GetBossEventStreak(61, 100), nullptr);
}

// Lets a test switch the tutorial on and off while the service stays registered.
struct Tutorials : framework::ITutorialStatus {
    bool IsAnyTutorialActive() const override { return isActive; }
    bool isActive = true;
};

class BattleServicesTest : public framework::ServicesFixture {};

// The first lookup runs before the services are created: the dummy then has no name at all, which
// differs from the empty name of a fighter without data.
TEST_F(BattleServicesTest, OnlyTheDummyNameIsTranslated) {
    const auto dummy = ReadTree<FighterLog>(R"({"nm":"Dummy"})");
    EXPECT_EQ(dummy->Name(), std::nullopt);
    Create().AddService<framework::ILocalization>(std::make_shared<framework::TestLocalization>());
    EXPECT_EQ(dummy->Name(), "T_DUMMY");
    EXPECT_EQ(ReadTree<FighterLog>(R"({"nm":"Ann"})")->Name(), "Ann");
    EXPECT_EQ(FighterLog().Name(), "");
}

// While a tutorial is active, Clear must leave the roll alone. Once it is over, the same call
// empties the slots and resets the type.
TEST_F(BattleServicesTest, ClearKeepsTheRollDuringATutorial) {
    const auto tutorials = std::make_shared<Tutorials>();
    Create().AddService<framework::ITutorialStatus>(tutorials);
    const auto move = ReadTree<BattleMove>(R"({"slots":[1,2,7],"type":2,"val":30})");
    move->Clear();
    EXPECT_EQ(move->slots->Value().back(), RollSlotType::Gift);
    tutorials->isActive = false;
    move->Clear();
    EXPECT_TRUE(move->slots->Value().empty());
    EXPECT_EQ(move->type->Value(), RollSlotType::None);
}

TEST_F(BattleServicesTest, BattleStartsAndEndsByServerTime) {
    // The services have to exist before the tree receives "ts", because server time is counted on
    // from then with the test clock.
    Create();
    Root root;
    root.Update(*ReadTree<Root>(WORLD));
    root.Update(*ReadTree<Root>(R"({"ts":999})"));
    const BattleActionsBase& rules = root.battleLog->GetBattle(50)->Actions();
    // Reads the server time anew on each call, so advancing the clock is enough to change the
    // result.
    const auto state = [&] {
        const std::int64_t now = root.serverTimestamp->GetCurrentTimestamp();
        return std::pair(rules.IsSkirmishModeActive(2, now),
                         root.battleLog->GetFinishedBattles(SECOND_GUILD, now).size());
    };
    EXPECT_EQ(state(), std::pair(false, std::size_t{0}));
    time.Advance(1);
    EXPECT_EQ(state(), std::pair(true, std::size_t{0}));
    // The time is now 2800. The last line ends in this second, but the battle joins the finished
    // ones only at 2801.
    time.Advance(1800);
    EXPECT_EQ(state(), std::pair(false, std::size_t{0}));
    time.Advance(1);
    EXPECT_EQ(state(), std::pair(false, std::size_t{1}));
}

}  // namespace
}  // namespace game::model
