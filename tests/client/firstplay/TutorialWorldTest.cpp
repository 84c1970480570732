/*
 * Checks the guilds, chat, battle and gifts that the tutorial adds to the client's state tree,
 * without a running game. The fixture first receives a player and a guild as JSON. The tests then
 * call InitialTutorial_ServerData and read the results from the same warehouse. Some call it
 * repeatedly, as data from an earlier call must be neither duplicated nor outdated.
 */
#include "client/battle/Trainings.h"
#include "client/core/GameServices.h"
#include "client/firstplay/InitialTutorial_ServerData.h"
#include "game/model/BattleActions.h"
#include "game/model/BattleLog.h"
#include "game/model/Chat.h"
#include "game/model/ControlNodes.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Gifts.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/PlayerSkin.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/framework/ui/TestLocalization.h"

namespace client {
namespace {

using game::model::Root;
using Ids = std::vector<std::int64_t>;

/// A new player in a state tree, which the test updates like a server.
class TutorialWorldTest : public framework::ServicesFixture {
protected:
    TutorialWorldTest() {
        Create();
        // The services are registered by address, while the fixture's members own the objects.
        GameServices::AddService<game::model::GameDataWarehouse>(&warehouse);
        GameServices::AddService<framework::ILocalization>(&localization);
        localization.texts["T_DUMMY"] = "Straw man";
        // The guild master, member -2, gets the name from this text.
        localization.texts["T_TUTORIAL_HERO_1"] = "Master";
        Receive(R"({"player": {"id": 7, "name": "Ann", "cc": "PL", "skin": [1, 2, 3, 4, 5, 6, 0]},
                    "guilds": {"11": {"n": "Night Owls"}}, "ts": 5000})");
    }

    // Merges the JSON into the tree. What it doesn't mention is kept, so an update of the name
    // leaves the skin alone.
    void Receive(const char* json) { data.Update(*framework::ReadTree<Root>(json)); }

    framework::TestLocalization localization;
    game::model::GameDataWarehouse warehouse;
    // Declared after the warehouse, because members are initialized in the order of their
    // declaration.
    Root& data = warehouse.Data();
};

TEST_F(TutorialWorldTest, SetupAddsTheTutorialsGuildsToTheServersData) {
    InitialTutorial_ServerData::Setup();
    const auto camp = data.guilds->GetGuild(0);
    Ids members;
    for (const auto& [id, member] : camp->members->Value()) members.push_back(member->id);
    // The order counts too: the player comes first, and -3 comes before the guild master, -2.
    EXPECT_EQ(members, (Ids{7, -3, -2, -4, -5, -6}));
    const auto master = camp->members->GetGuildMaster();
    EXPECT_EQ(master->id, -2);
    EXPECT_EQ(master->Name(), "Master");
    EXPECT_EQ(ValueOf(master->countryCode), "PL");
    EXPECT_EQ(master->skin->WeaponId(), 161u);
    EXPECT_EQ(ValueOf(data.playersInfo->GetPlayer(-2)->guildId), 0);
    EXPECT_EQ(data.guilds->GetGuild(-1)->members->GetGuildMaster()->id, -11);
    EXPECT_EQ(ValueOf(data.playersInfo->GetPlayer(-16)->guildId), -1);
    // The player belongs to guild 0 but must not appear among the other players' data.
    EXPECT_EQ(data.playersInfo->GetPlayer(7), nullptr);
    EXPECT_EQ(ValueOf(data.guilds->GetGuild(11)->name), "Night Owls");
}

TEST_F(TutorialWorldTest, RepeatedSetupKeepsTheMemberInSyncWithThePlayer) {
    InitialTutorial_ServerData::Setup();
    Receive(R"({"player": {"name": "Berta"}, "ts": 6000})");
    InitialTutorial_ServerData::Setup();
    const auto member = data.guilds->GetGuild(0)->members->GetMember(7);
    EXPECT_EQ(member->Name(), "Berta");
    // The update contained no skin, so this is still the second number of the skin in the
    // constructor's JSON.
    EXPECT_EQ(member->skin->HairId(), 2u);
    EXPECT_EQ(data.player->skin->HairId(), 2u);
    EXPECT_EQ(data.guilds->GetGuild(0)->members->Value().Count(), 6u);

    const auto messages = data.chat->GetAll(0, std::nullopt);
    ASSERT_EQ(messages.size(), 2u);
    // The newest message has the time of the update, not the 5000 from the start.
    EXPECT_EQ(messages.back()->TimestampSeconds(), 6000);
    EXPECT_EQ(ValueOf(messages.back()->senderId), 7);
}

TEST_F(TutorialWorldTest, BattleHasNineFinishedLinesAndTheTrainingAsItsLast) {
    InitialTutorial_ServerData::Setup();
    Trainings::Create();
    // The scores are random, so many rounds are needed to make a value outside the limits likely
    // to show up.
    for (int time = 0; time < 50; ++time) {
        InitialTutorial_ServerData::CreateTrainingData();
        const auto battle = data.battleLog->GetBattle(-3);
        // The constructor's JSON sets the time to 5000, so the result is 3380.
        EXPECT_EQ(ValueOf(battle->liveTimestamp), 5000 - 1620);
        std::string won;
        for (std::int32_t line = 0; line < 9; ++line) {
            for (const auto& [id, fighter] : battle->lines->Get(line)->Value()) {
                const std::int64_t score = ValueOf(fighter->score);
                // Adds one digit per line, taken from fighter -3. That fighter has to come first
                // in each line, as the checks below read the last digit for the others as well.
                if (id == -3) won += score >= 1000 ? '1' : '0';
                // A fighter wins in the first team if the digit is 1, and in the other team if it
                // is 0. Winners have 1000 to 1999 points, losers 500 to 999.
                const bool isWinner = fighter->IsInFirstTeam() == (won.back() == '1');
                EXPECT_GE(score, isWinner ? 1000 : 500);
                EXPECT_LT(score, isWinner ? 2000 : 1000);
                EXPECT_EQ(fighter->Name(), ValueOf(data.guilds->FindGuildMember(id)->nameData));
            }
        }
        // The first team wins five of the nine lines, and the same ones in every round, although
        // the scores vary.
        EXPECT_EQ(won, "011101100");
        const auto training = Trainings::Find(-3);
        std::int64_t score = 0;
        // Index 9 is the tenth line, the one still being fought. Its first team must have as many
        // points in total as the training.
        for (const auto& [id, fighter] : battle->lines->Get(9)->Value())
            if (fighter->IsInFirstTeam()) score += ValueOf(fighter->score);
        EXPECT_EQ(score, training->CurrentScore());
        // Create the trainings again, as after an interruption. Their new random scores may be lower.
        Trainings::Create();
    }
}

TEST_F(TutorialWorldTest, NewAttackPointsGiftReplacesTheEarlierOne) {
    std::string used;
    for (const char* const use : {"first", "second"})
        InitialTutorial_ServerData::AddAttackPointsGift(3360, [&used, use] { used += use; });
    const auto gifts = data.gifts->GetGifts();
    // Stops the test if the number is wrong, as the lines below access the first gift.
    ASSERT_EQ(gifts.size(), 1u);
    EXPECT_TRUE(gifts[0]->HasAttackPoints());
    EXPECT_EQ(ValueOf(gifts[0]->amount), 3360);
    // Both gifts have the same amount, so only the callback reveals which of them is left.
    gifts[0]->onUse();
    EXPECT_EQ(used, "second");
}

}  // namespace
}  // namespace client
