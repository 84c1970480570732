#include "game/model/Gifts.h"
#include "tests/client/battle/DiceFixture.h"

namespace client {
namespace {

/// What a roll opens, from the dice to what the player has afterwards.
class RollPanelsTest : public DiceFixture {
protected:
    void RollFor(int face, PanelType panel) {
        NextRolls({{face, face, face}});
        Roll();
        Until([panel] { return Shown(panel); }, engine::Driver::FRAME_SECONDS);
        Live(1);
    }
    /// Pictures of what happens, one after the other.
    void Film(const std::string& name, float seconds, float step) {
        for (int i = 0; static_cast<float>(i) * step < seconds; ++i) {
            driver->SavePicture(testing::TempDir() + name + "_" + std::to_string(10 + i) + ".png");
            Live(step);
        }
    }
};

TEST_F(RollPanelsTest, AGiftGoesToWhomThePlayerChose) {
    RollFor(GIFT, PanelType::GiftSend);
    driver->SavePicture(testing::TempDir() + "gift.png");
    driver->Tap("First/Card");
    Live(0.5f);
    driver->Tap("Third/Card");
    Live(0.5f);
    driver->SavePicture(testing::TempDir() + "gift_chosen.png");
    driver->Tap("Third/Send");
    Live(0.05f);
    Until([] { return !Shown(PanelType::GiftSend); }, engine::Driver::FRAME_SECONDS);
    EXPECT_EQ(std::ranges::count(server.Tasks(), "logged/battle/sendgift"), 1);
    ExpectAllIsWell("after a gift");
}

TEST_F(RollPanelsTest, ACriticalAttackIsStagedAndCollected) {
    for (const int shields : {0, 3}) {
        SCOPED_TRACE(shields);
        server.With([&](server::World& world) { world.luck.shields.push_back(shields); });
        RollFor(CRIT, PanelType::CritAttack);
        const std::string name = "crit_" + std::to_string(shields);
        driver->SavePicture(testing::TempDir() + name + ".png");
        driver->Tap("Spots/Middle");
        Film(name, 3.6f, 0.2f);
        driver->Tap("Buttons/Collect");
        Film(name + "_collect", 1.2f, 0.2f);
        ExpectAllIsWell("after a critical attack");
    }
}

}  // namespace
}  // namespace client
