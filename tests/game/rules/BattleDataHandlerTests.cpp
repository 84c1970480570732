/*
 * Checks how a BattleDataHandler reports changes in the battle or battle line it was told to
 * follow. The fixture loads WORLD into a GameDataWarehouse that was initialised with the handler,
 * then sends partial JSON updates through the warehouse. The resulting event comes back through
 * the events hub and is kept in data and isForced. Updates are merged into what earlier ones left,
 * so their order inside a test matters.
 */
#include "game/rules/BattleDataHandler.h"

#include "game/model/BattleLog.h"
#include "game/model/Events.h"
#include "game/model/GameDataWarehouse.h"
#include "tests/framework/core/ServicesFixture.h"

namespace game {
namespace {

using model::BattleData;
using model::TeamScores;

/// The player has the id 1, and fights on line 0 of battle 50 and in boss event 60.
constexpr std::string_view WORLD = R"({"player":{"id":1,"guild":9,"xp":10,"en":5},"battle_log":{
    "50":{"guild1":7,"guild2":9,"livets":1000,"linesec":600,"linescnt":2,"fighters":{
        "0":[{"id":1,"nm":"Ann","tm":2,"ow":1,"sc":100},{"id":2,"nm":"Bo","tm":2,"sc":180},
             {"id":3,"nm":"Cy","tm":1,"ow":1,"sc":50}],
        "1":[{"id":3,"nm":"Cy","tm":1,"sc":5}]}},
    "51":{"guild1":7,"guild2":9,"fighters":{"0":[{"id":2,"sc":1}]}},
    "60":{"typ":"event","endts":9000,"fighters":{"0":[{"id":1,"tm":1,"sc":20},{"id":3,"tm":2,"sc":30}]}}}})";

class BattleDataHandlerTest : public framework::ServicesFixture,
                              public framework::IEventListener<model::BattleActionEventData> {
protected:
    // The services must exist before the handler, and the handler before Initialize, which is
    // given its address. WORLD arrives while no battle is followed, so it only sets the starting
    // values for later changes.
    BattleDataHandlerTest() {
        Create();
        handler.emplace(&locator->Logger(), &locator->EventsHub());
        warehouse.emplace();
        warehouse->Initialize(&*handler, locator->Logger(), nullptr);
        locator->EventsHub().Subscribe<model::BattleActionEventData>(this);
        Receive(WORLD);
    }

    // Clears data first, so that a null data afterwards means this update raised no event. The
    // event is expected during the second Tick, not the first; with a single Tick the tests would
    // look at data too early.
    void Receive(std::string_view json) {
        data = nullptr;
        model::NetworkResponse response;
        response.dataUpdates.push_back(framework::ReadTree<model::Root>(json));
        warehouse->OnNetworkDataReceived(std::move(response));
        locator->Tick();
        EXPECT_EQ(data, nullptr);
        locator->Tick();
    }
    void ReceiveBattle(std::string_view id, std::string_view battle) {
        Receive(R"({"battle_log":{")" + std::string(id) + R"(":)" + std::string(battle) + "}}");
    }

    // Joins the ids without a separator: fighters 1 and 2 give "12". This is unambiguous only
    // while the test ids have one digit.
    static std::string IdsOf(const std::vector<BattleData::Fighter>& fighters) {
        std::string ids;
        for (const BattleData::Fighter& fighter : fighters) ids += std::to_string(fighter.id);
        return ids;
    }

    void OnEvent(const model::BattleActionEventData& event) override {
        EXPECT_EQ(data, nullptr);
        data = event.data;
        isForced = event.forceUpdate;
    }

    std::optional<model::GameDataWarehouse> warehouse;
    std::optional<BattleDataHandler> handler;
    std::shared_ptr<const BattleData> data;
    bool isForced = false;
};

TEST_F(BattleDataHandlerTest, RecognisesThePlayersOwnRolls) {
    handler->ListenToBattle(50, 0);
    handler->BattleMoveSent(11);
    Receive(R"({"move":{"type":1,"val":30},"player":{"id":1,"xp":17,"en":4},"battle_log":{"50":{"fighters":{
        "0":[{"id":1,"nm":"Ann","tm":2,"ow":1,"sc":130}]}}}})");
    ASSERT_TRUE(data);
    EXPECT_TRUE(data->isMyPlayerData);
    EXPECT_FALSE(isForced);
    EXPECT_EQ(data->ToString(),
              "update id(s): 2\nrequest id: 11\nbattle id: 50\n lines:\nline index: 0\nscore team 1: 310\n"
              "score team 2: 50\nteam 1: id: 1 score: 30\nteam 2: \nplayer id: 1\nxp: 7\nenergy: -1");
    EXPECT_EQ(data->TryGetLineScoreChange(0), (TeamScores{30, 0}));
    EXPECT_EQ(data->TryGetLineScore(1), std::nullopt);

    // Somebody joins and attacks the player, who hasn't rolled again.
    ReceiveBattle("50", R"({"critrel":[4,1],"fighters":{"0":[{"id":4,"tm":1,"ow":1,"sc":60},
        {"id":1,"tm":2,"ow":1,"sc":125}]}})");
    ASSERT_TRUE(data);
    EXPECT_TRUE(data->isMyPlayerData);
    EXPECT_TRUE(isForced);
    EXPECT_EQ(data->critAttackerId, 4);
    EXPECT_EQ(data->critOpponentId, 1);
    // Fighter 4 was unknown, so the whole score of 60 counts as a change. The player's drop from
    // 130 to 125 counts as 0.
    EXPECT_EQ(data->TryGetLineScoreChange(0), (TeamScores{0, 60})) << "players never lose points";

    // A move is announced, but the update holds only fighter 2, so it must not be taken for the
    // player's own data.
    handler->BattleMoveSent(12);
    ReceiveBattle("50", R"({"fighters":{"0":[{"id":2,"tm":2,"sc":190}]}})");
    ASSERT_TRUE(data);
    EXPECT_FALSE(data->isMyPlayerData);
    EXPECT_FALSE(isForced);
    EXPECT_EQ(IdsOf(data->lines[0].fullTeam1), "12");
    EXPECT_EQ(IdsOf(data->lines[0].fullTeam2), "43");

    Receive(R"({"move":{"type":4},"player":{"id":1,"xp":20,"en":3}})");
    ASSERT_TRUE(data);
    // An update without a battle can raise an event too. The previous xp of 17 dates from this
    // test's first update, as the two in between carried no player data.
    EXPECT_EQ(data->battleId, std::nullopt);
    EXPECT_TRUE(data->isMyPlayerData);
    EXPECT_FALSE(isForced);
    EXPECT_EQ(data->playerCurrentXp, 20);
    EXPECT_EQ(data->playerPreviousXp, 17);
}

TEST_F(BattleDataHandlerTest, PutsThePlayersSideFirst) {
    handler->ListenToBattleAllLines(50);
    // Scores are pairs with the player's side first. Fighter 3 gains 1 point a round and fighter 2
    // gains 10, so in round 1 guild 9 sees 100 + 190 = 290 against 51. Guild 5 is on neither side
    // and gets the same order as guild 7.
    const struct {
        const char* guild;
        std::string team1, fullTeam1, team2;
        TeamScores change, score;
    } CASES[] = {
        {"9", "2", "12", "3", {10, 1}, {290, 51}},
        {"7", "3", "3", "2", {1, 10}, {52, 300}},
        {"5", "3", "3", "2", {1, 10}, {53, 310}},
    };
    int round = 0;
    for (const auto& c : CASES) {
        SCOPED_TRACE(c.guild);
        // The guild changes in an update of its own, so that the tree already holds it when the
        // battle update is evaluated.
        Receive(R"({"player":{"guild":)" + std::string(c.guild) + "}}");
        ++round;
        ReceiveBattle("50", R"({"fighters":{"0":[{"id":3,"tm":1,"ow":1,"sc":)" + std::to_string(50 + round) +
                                R"(},{"id":2,"tm":2,"sc":)" + std::to_string(180 + 10 * round) + "}]}}");
        ASSERT_TRUE(data);
        const BattleData::Line& line = data->lines.at(0);
        EXPECT_EQ(IdsOf(line.fightersTeam1), c.team1);
        EXPECT_EQ(IdsOf(line.fullTeam1), c.fullTeam1);
        EXPECT_EQ(IdsOf(line.fightersTeam2), c.team2);
        EXPECT_EQ(data->TryGetLineScoreChange(0), c.change);
        EXPECT_EQ(data->TryGetLineScore(0), c.score);
    }
}

TEST_F(BattleDataHandlerTest, FighterDataMissingInAnUpdateIsTakenFromTheTree) {
    handler->ListenToBattle(50, 0);
    ReceiveBattle("50", R"({"fighters":{"0":[{"id":3,"sc":60},{"id":2,"sc":190},{"id":1,"sc":110}]}})");
    ASSERT_TRUE(data);
    const BattleData::Line& line = data->lines.at(0);
    EXPECT_EQ(data->TryGetLineScoreChange(0), (TeamScores{20, 10}));
    EXPECT_EQ(IdsOf(line.fullTeam1), "12") << "line owners come first";
    EXPECT_EQ(IdsOf(line.fullTeam2), "3");
    EXPECT_EQ(line.fullTeam2.at(0).name, "Cy");

    ReceiveBattle("50", R"({"fighters":{"0":[{"id":3,"nm":"Di","ow":0}]}})");
    ASSERT_TRUE(data);
    // The reference named line points into the previous data, of which the fixture has given up
    // its share, so a new one is taken here.
    const BattleData::Fighter& changed = data->lines.at(0).fightersTeam2.at(0);
    EXPECT_EQ(changed.name, "Di");
    EXPECT_FALSE(changed.lineOwner);
}

TEST_F(BattleDataHandlerTest, ReportsOnlyUpdatesWithTheFollowedLine) {
    const std::string_view line0 = R"({"fighters":{"0":[{"id":2,"sc":1}]}})";
    ReceiveBattle("50", line0);
    EXPECT_FALSE(data);
    handler->ListenToBattle(50, 1);
    const struct {
        std::string_view id, battle;
        bool isReported;
    } CASES[] = {{"50", line0, false},
                 {"51", R"({"fighters":{"1":[{"id":2}]}})", false},
                 {"52", R"({"fighters":{"1":[{"id":2}]}})", false},
                 {"50", R"({"r1":3})", false},
                 {"50", R"({"fighters":{"0":[],"1":[{"id":2}]}})", true},
                 {"50", R"({"fighters":{"1":[{"id":2}],"0":[]}})", true}};
    for (const auto& c : CASES) {
        ReceiveBattle(c.id, c.battle);
        EXPECT_EQ(data != nullptr, c.isReported) << c.id << " " << c.battle;
    }
    Receive(R"({"battle_log":{"60":{"fighters":{"0":[{"id":3,"sc":31}]}},
        "50":{"fighters":{"1":[{"id":3,"sc":9}]}}}})");
    ASSERT_TRUE(data) << "the update lists another battle first";
    EXPECT_EQ(data->battleId, 50);
    EXPECT_EQ(data->TryGetLineScoreChange(1), (TeamScores{0, 4}));
}

TEST_F(BattleDataHandlerTest, UpdateWithoutABattleTypeKeepsTheKnownType) {
    handler->ListenToBattle(60, 0);
    ReceiveBattle("60", R"({"fighters":{"0":[{"id":3,"tm":2,"sc":45}]}})");
    ASSERT_TRUE(data);
    // In a boss event everyone is on one side: fighter 3 has tm 2, yet its 45 points are added to
    // the player's 20.
    EXPECT_EQ(data->TryGetLineScore(0), (TeamScores{65, 0}));
    EXPECT_EQ(IdsOf(data->lines[0].fullTeam1), "31");
    EXPECT_TRUE(data->lines[0].fullTeam2.empty());
    // If the update contains a type, it replaces the current one.
    ReceiveBattle("60", R"({"typ":"guild","fighters":{"0":[{"id":3,"tm":2,"sc":45}]}})");
    EXPECT_FALSE(warehouse->Data().battleLog->GetBattle(60)->IsBossEvent());
}

}  // namespace
}  // namespace game
