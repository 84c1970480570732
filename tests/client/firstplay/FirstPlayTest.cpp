#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/firstplay/Newcomer.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;

class FirstPlayTest : public Newcomer {};

TEST_F(FirstPlayTest, LeadsFromTheFirstStartIntoAGuild) {
    ComeBack();
    PlayUntil(-1);
    Until([] { return GameServices::Data(&Root::player, &Player::guildId) > 0; }, FRAME);
    EXPECT_EQ(GameServices::Data(&Root::player, &Player::name), "Nia");
    Until([] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main) != nullptr; }, FRAME);
    EXPECT_FALSE(GameServices::IsAnyTutorialActive()) << "it doesn't begin again";
}

/// Where the server lets players go on who were interrupted.
class ResumedTutorialTest : public Newcomer, public testing::WithParamInterface<int> {};

TEST_P(ResumedTutorialTest, GoesOn) {
    ComeBack(GetParam());
    EXPECT_EQ(Step(), GetParam());
    PlayUntil(GetParam() + 4);
}

INSTANTIATE_TEST_SUITE_P(At, ResumedTutorialTest, testing::Values(7, 11, 13, 15, 64, 68, 72, 122, 133, 137));

}  // namespace
}  // namespace client
