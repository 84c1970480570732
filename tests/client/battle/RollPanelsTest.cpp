/*
 * Plays rolls with dice chosen in advance and follows the gift, critical attack and level-up
 * panels until they close. RollFor brings up the wanted panel, then a test taps through it and
 * compares texts from before and after. Much of this is about timing: new values must stay hidden
 * until the player collects them, even if a level-up or a pause comes in between.
 */
#include "game/model/Gifts.h"
#include "tests/client/battle/DiceFixture.h"

namespace client {
namespace {

/// Tests the panels that a roll opens, and the player's values after them.
class RollPanelsTest : public DiceFixture {
protected:
    // Queues one roll of three equal faces, so the dice must be set before Roll is called. The
    // last wait gives the open panel a moment before a test taps it.
    void RollFor(int face, PanelType panel) {
        NextRolls({{face, face, face}});
        Roll();
        Until([panel] { return Shown(panel); });
        WaitSlowly(1);
    }
    /// Whether the points of a critical attack are shown on the battle screen.
    bool ShowsScore() {
        // The amount is read only if the plate is there. The leading plus sign tells points from
        // other texts on the plate.
        return driver->Sees("Result/Plate") && driver->Text("Plate/Amount").starts_with('+');
    }
    // Joins the names of the places that reveal a real shield, always from high to low. Shields at
    // the first two give "HighMiddle", and none gives an empty string.
    std::string RealShields() {
        std::string found;
        for (const char* const place : {"High", "Middle", "Low"})
            if (!driver->FindAll(std::string(place) + "/Truth/Shield").empty()) found += place;
        return found;
    }
};

TEST_F(RollPanelsTest, ChosenGiftIsSentOnce) {
    RollFor(GIFT, PanelType::GiftSend);
    EXPECT_TRUE(ShowsResult());
    driver->SavePicture(testing::TempDir() + "gift.png");
    driver->Tap("First/Card");
    WaitSlowly(0.5f);
    // The second choice replaces the first one, so the gift is sent from the third card.
    driver->Tap("Third/Card");
    WaitSlowly(0.5f);
    driver->SavePicture(testing::TempDir() + "gift_chosen.png");
    driver->Tap("Third/Send");
    WaitSlowly(0.05f);
    Until([] { return !Shown(PanelType::GiftSend); });
    WaitSlowly(0.5f);
    EXPECT_FALSE(ShowsResult()) << "there is no gift to send any more";
    // The request has to be answered before it is counted.
    UntilAnswered();
    EXPECT_EQ(Sent("logged/battle/sendgift"), 1u);
    ExpectAllIsWell("after a gift");
}

TEST_F(RollPanelsTest, GiftCardKeepsItsSizeAfterItWasChosen) {
    std::vector<float> widths;
    for (int gift = 0; gift < 2; ++gift) {
        RollFor(GIFT, PanelType::GiftSend);
        // Measured before the tap, so the second round shows whether the first choice left the
        // card with another size.
        widths.push_back(driver->Find("First/Card").WorldBounds().size.x);
        driver->Tap("First/Card");
        WaitSlowly(0.5f);
        driver->Tap("First/Send");
        Until([] { return !Shown(PanelType::GiftSend); });
        WaitSlowly(1);
    }
    EXPECT_FLOAT_EQ(widths[0], widths[1]);
}

TEST_F(RollPanelsTest, CriticalAttackRevealsTheShieldsAndIsCollected) {
    // In the second case, two of the opponent's shields are real: the one that is tapped and another one.
    for (const auto& [shields, real, title] :
         {std::tuple(0, "", "Critical hit!"), std::tuple(2, "HighMiddle", "Blocked!")}) {
        SCOPED_TRACE(title);
        // The number of real shields is set before the roll that opens the panel.
        server.With([count = shields](server::World& world) { world.luck.shields.push_back(count); });
        RollFor(CRIT, PanelType::CritAttack);
        driver->Tap("Spots/Middle");
        EXPECT_EQ(RealShields(), "") << "before the blow";
        // The shields are revealed soon after the tap, but the title is checked only after a
        // further wait.
        WaitSlowly(1.2f);
        EXPECT_EQ(RealShields(), real);
        WaitSlowly(2.5f);
        EXPECT_TRUE(driver->Sees(title));
        driver->SavePicture(testing::TempDir() + "crit_" + std::to_string(shields) + ".png");
        driver->Tap("Buttons/Share");
        WaitSlowly(0.2f);
        EXPECT_TRUE(driver->FindAll("Buttons/Share").empty()) << "it can only be shared once";
        driver->Tap("Buttons/Collect");
        ExpectAllIsWell("after a critical attack");
    }
    // One message for each of the two cases, as each attack was shared once.
    EXPECT_EQ(Sent("logged/guild/addchat"), 2u);
}

TEST_F(RollPanelsTest, LevelUpIsShownAfterACriticalAttackIsCollected) {
    ApproachNextLevel();
    WaitSlowly(2);
    const std::string level = driver->Text("TopBar/Bar/Avatar/Level");
    const std::string gems = driver->Text("TopBar/Bar/Gems");
    RollFor(CRIT, PanelType::CritAttack);
    driver->Tap("Spots/High");
    // A second tap changes nothing.
    driver->Tap("Spots/Low");
    WaitSlowly(4);
    // The level must not give away the result while the attack's panel is still open.
    EXPECT_EQ(driver->Text("TopBar/Bar/Avatar/Level"), level) << "it hasn't been collected yet";
    driver->Tap("Buttons/Collect");
    Until([] { return Shown(PanelType::LevelUp); });
    WaitSlowly(3);
    EXPECT_NE(driver->Text("TopBar/Bar/Avatar/Level"), level);
    // The level is already new here, but the gems change only after the level-up popup is
    // collected too.
    EXPECT_EQ(driver->Text("TopBar/Bar/Gems"), gems);
    EXPECT_FALSE(ShowsScore());
    driver->SavePicture(testing::TempDir() + "crit_level.png");
    driver->Tap("Content/Collect");
    WaitSlowly(1);
    // The points of the attack wait behind the popup and appear when it closes.
    EXPECT_TRUE(ShowsScore());
    WaitSlowly(2);
    // This panel doesn't have to appear, but if it does, it is closed before the test goes on.
    if (Shown(PanelType::GuildRankingPositionChangedPanel)) driver->Tap("Content/Ok");
    WaitSlowly(1);
    EXPECT_NE(driver->Text("TopBar/Bar/Gems"), gems);
    ExpectAllIsWell("after a new level");
}

TEST_F(RollPanelsTest, LevelUpDuringARollSharesAPopupWithTheRolledLevel) {
    for (const auto& [face, attack] : {std::pair(XP, "92"), std::pair(CRIT, "98")}) {
        SCOPED_TRACE(face);
        ApproachNextLevel();
        WaitSlowly(2);
        const std::int32_t level = ValueOf(Player().level);
        NextRolls({{face, face, face}});
        Roll();
        // Wait for the level from the roll itself, so that the experience added next comes on top
        // of it while the roll is still being shown.
        Until([level] { return ValueOf(Player().level) > level; });
        Happen("xp", 5500);
        if (face == CRIT) {
            Until([] { return Shown(PanelType::CritAttack); });
            WaitSlowly(1);
            driver->Tap("Spots/High");
            WaitSlowly(4);
            driver->Tap("Buttons/Collect");
        }
        Until([] { return Shown(PanelType::LevelUp); });
        WaitSlowly(3);
        // The second case builds on the first: attack is 92 after it, and another gain of 6 makes
        // 98.
        EXPECT_EQ(driver->Text("Stats/Attack/Values/Value"), attack);
        EXPECT_EQ(driver->Text("Stats/Attack/Values/Gain"), "+6");
        EXPECT_EQ(driver->Text("Rewards/Energy"), "20");
        driver->Tap("Content/Collect");
        WaitSlowly(3);
        EXPECT_FALSE(Shown(PanelType::LevelUp)) << "both levels share one popup";
        if (Shown(PanelType::GuildRankingPositionChangedPanel)) driver->Tap("Content/Ok");
        ExpectAllIsWell("after two levels");
    }
}

TEST_F(RollPanelsTest, PausingDuringACriticalAttackDoesNotRevealItsPoints) {
    const std::string score = driver->Text("Score/Own/Score");
    RollFor(CRIT, PanelType::CritAttack);
    // Coming back loads the player's data again, which must not bring the uncollected points onto
    // the screen.
    LeaveGameBriefly();
    UntilReloaded();
    WaitSlowly(2);
    EXPECT_EQ(driver->Text("Score/Own/Score"), score);
    driver->Tap("Spots/High");
    WaitSlowly(4);
    driver->Tap("Buttons/Collect");
    WaitSlowly(2);
    // The points were only held back, not lost: collecting still adds them after the reload.
    EXPECT_NE(driver->Text("Score/Own/Score"), score);
    ExpectAllIsWell("after a pause");
}

TEST_F(RollPanelsTest, ClosingACriticalAttackReleasesHeldValues) {
    RollFor(CRIT, PanelType::CritAttack);
    // No spot was tapped and nothing was collected, so closing the panel has to release the held
    // values by itself.
    PanelsManager::GetShowedPanel<GamePanel>(PanelType::CritAttack)->ForceClose();
    ExpectAllIsWell("after leaving");
}

}  // namespace
}  // namespace client
