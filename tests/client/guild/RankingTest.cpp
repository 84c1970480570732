/*
 * Opens the panel for a changed guild ranking position with four pairs of old and new places and
 * reads the list before and after the player's row moves. Rows() sorts the slots by their height
 * on screen instead of trusting their order in the tree, so ExpectInOrder() judges what a player
 * would see.
 */
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/guild/GuildRankingPositionSlot.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

class RankingTest : public GameOnDevice {
protected:
    /// Returns the rows' texts from top to bottom.
    std::vector<std::string> Rows() {
        auto slots = driver->Find("View/List").GetAllInChildren<GuildRankingPositionSlot>();
        std::ranges::sort(slots, std::greater(),
                          [](const auto* slot) { return slot->Owner().WorldPosition().y; });
        std::vector<std::string> rows;
        for (const auto* const slot : slots)
            rows.push_back(
                slot->Owner().GetInChildren<framework::TextSetter>()->Owner().Get<engine::Label>()->Text());
        return rows;
    }
    // Places count from one and rows from zero: for place 2, rows[1] must read "2. Wren". The size
    // is asserted first because the last line indexes the rows; a failed assertion leaves only
    // this helper, and the test goes on.
    void ExpectInOrder(int playersPlace) {
        const std::vector<std::string> rows = Rows();
        ASSERT_GT(rows.size(), 8u);
        for (std::size_t i = 0; i < rows.size(); ++i)
            EXPECT_TRUE(rows[i].starts_with(std::to_string(i + 1) + ". ")) << i << ": " << rows[i];
        EXPECT_EQ(rows[static_cast<std::size_t>(playersPlace - 1)], std::to_string(playersPlace) + ". Wren");
    }
};

TEST_F(RankingTest, PlayersRowMovesToItsNewPosition) {
    Start();
    Until([this] { return driver->Sees("PlayerName"); });
    UntilAnswered();
    for (const auto& [from, to] : {std::pair(8, 2), {2, 5}, {5, 4}, {1, 2}}) {
        SCOPED_TRACE(std::to_string(from) + " to " + std::to_string(to));
        PanelsManager::Show(PanelType::GuildRankingPositionChangedPanel,
                            GuildRankingPositionChangedPanelConfig{from, to});
        Until([this] { return driver->Sees("GuildRankingPositionChanged"); });
        // After 0.4 seconds the old order must still stand, and 1.5 seconds later the move must be
        // over.
        driver->Wait(0.4f);
        ExpectInOrder(from);
        driver->Wait(1.5f);
        ExpectInOrder(to);
        driver->SavePicture(testing::TempDir() + "guild_ranking.png");
        EXPECT_TRUE(driver->Sees(std::to_string(to) + ". Wren")) << "the list has scrolled to the player";
        driver->Tap("Content/Ok");
        driver->Wait(0.5f);
    }
}

}  // namespace
}  // namespace client
