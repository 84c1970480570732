/*
 * Checks values that the player node derives from its raw fields. Some depend on the history of
 * updates: differences describe the latest merge, while the XP of the previous level survives
 * until the next change. Others combine bits of a number or look the player up in a separate guild
 * tree.
 */
#include <gtest/gtest.h>

#include "framework/databinding/Root.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"

namespace game::model {
namespace {

TEST(PlayerNodeTest, DiffsCoverOnlyTheLatestUpdate) {
    const auto player = framework::ReadTree<Player>(R"({"en": 10})");
    player->Update(*framework::ReadTree<Player>(R"({"en": 7})"));
    EXPECT_EQ(player->EnergyDiff(), -3);
    // Sending the same value again is an update too, so the difference goes back from -3 to 0.
    player->Update(*framework::ReadTree<Player>(R"({"en": 7})"));
    EXPECT_EQ(player->EnergyDiff(), 0);
    EXPECT_EQ(player->LevelDiff(), 0);
}

TEST(PlayerNodeTest, PreviousLevelXpIsKeptUntilTheNextLevelUp) {
    const auto player = framework::ReadTree<Player>(R"({"xp0": 1500})");
    EXPECT_EQ(player->PreviousCurrentLevelXp(), 0);
    // The change from 1500 to 2200 gives 700. Neither a repeated value nor an update without xp0
    // may reset it; the rise to 3000 then gives 800.
    for (const char* const update : {R"({"xp0": 2200})", R"({"xp0": 2200})", R"({"en": 7})"}) {
        player->Update(*framework::ReadTree<Player>(update));
        EXPECT_EQ(player->PreviousCurrentLevelXp(), 700) << update;
    }
    player->Update(*framework::ReadTree<Player>(R"({"xp0": 3000})"));
    EXPECT_EQ(player->PreviousCurrentLevelXp(), 800);
}

TEST(PlayerNodeTest, EachPlatformHasItsBit) {
    // 5 is 101 in binary: the lowest and the third bit are set, and the middle one, for Google
    // Play, is not.
    const auto player = framework::ReadTree<Player>(R"({"platform": 5})");
    EXPECT_TRUE(player->IsConnectedToAppleId());
    EXPECT_FALSE(player->IsConnectedToGooglePlay());
    EXPECT_TRUE(player->IsConnectedToFacebook());
    EXPECT_EQ(player->PlatformString(), "101");
    EXPECT_EQ(Player().PlatformString(), "0");
    EXPECT_EQ(Player().Gender(), PlayerGender::Male);
}

TEST(PlayerNodeTest, RecognisesGuildMasterAndDeputy) {
    const auto guilds = framework::ReadTree<Guilds>(
        R"({"4": {"members": {"1": {"gm": true}, "2": {"deputy": true}, "3": {}}}, "5": {}})");
    // The last three cases are a guild without members, an unknown guild and a player without an
    // id. Each must give false for both roles.
    constexpr std::tuple<const char*, bool, bool> CASES[] = {
        {R"({"guild": 4, "id": 1})", true, false},  {R"({"guild": 4, "id": 2})", false, true},
        {R"({"guild": 4, "id": 3})", false, false}, {R"({"guild": 5, "id": 1})", false, false},
        {R"({"guild": 6, "id": 1})", false, false}, {R"({"guild": 4})", false, false}};
    for (const auto& [json, isMaster, isDeputy] : CASES) {
        const auto player = framework::ReadTree<Player>(json);
        EXPECT_EQ(player->AmIGuildMaster(guilds.get()), isMaster) << json;
        EXPECT_EQ(player->AmIDeputy(guilds.get()), isDeputy) << json;
        EXPECT_FALSE(player->AmIGuildMaster(nullptr));
        EXPECT_FALSE(player->AmIDeputy(nullptr));
    }
}

}  // namespace
}  // namespace game::model
