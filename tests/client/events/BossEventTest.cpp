#include "client/core/PanelsManager.h"
#include "client/events/BossEventConfigs.h"
#include "client/events/BossEventRankingPanel.h"
#include "game/model/BattleLog.h"
#include "game/model/Gift.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Root;

class BossEventTest : public GameOnDevice {
protected:
    void Happen(const char* what, std::int64_t number = 0) {
        server.With([=](server::World& world) { world.Happen(what, world.Enter(WREN), number); });
    }
    std::int64_t Event() {
        return GameServices::Data(&Root::battleLog)
            ->GetCurrentBossEvent(GameServices::GetCurrentTimestamp())
            .value_or(0);
    }
    std::size_t Fighters() {
        const auto event = GameServices::Data(&Root::battleLog)->GetBattle(Event());
        return event->Actions().GetTeams({}, 0).team1.size();
    }
    std::vector<BossEventRankingSlot*> Rows() {
        return driver->Find("Ranking/List/Rows").GetAllInChildren<BossEventRankingSlot>();
    }
    /// Null when the list shows other places.
    BossEventRankingSlot* Row(std::int32_t place) {
        const auto rows = Rows();
        const auto row = std::ranges::find(rows, place, &BossEventRankingSlot::Place);
        return row == rows.end() ? nullptr : *row;
    }
    static engine::Node& Part(const BossEventRankingSlot& row, std::string_view path) {
        return *row.Owner().Find(path);
    }
    std::vector<std::int32_t> OpenRewards() {
        std::vector<std::int32_t> places;
        for (const auto* const row : Rows())
            if (Part(*row, "Rewards/Bubble").IsActive()) places.push_back(row->Place());
        return places;
    }
    /// Null once it is collected.
    static std::shared_ptr<game::model::Gift> Reward() {
        const auto* const gifts = GameServices::Data(&Root::gifts);
        return gifts ? gifts->GetFirstHiddenGift(game::model::Gift::Group::EBattle) : nullptr;
    }
};

TEST_F(BossEventTest, HundredsStandInTheRanking) {
    Happen("hunters", 300);
    Start();
    EnterHome();
    PanelsManager::Show(PanelType::BossEventRanking, BossEventRankingPanelConfig{.bossEventId = Event()});
    Until([this] { return driver->Sees("Own/Row/Avatar") && Row(1); });
    driver->Wait(0.5f);
    const std::string first = Part(*Row(1), "Name").GetInChildren<engine::Label>()->Text();
    EXPECT_EQ(driver->Text("Own/Row/Name"), "Wren");
    EXPECT_LT(Rows().size(), 20u) << "only what the screen shows";

    driver->Tap(Part(*Row(1), "Prize/Chest"));
    driver->Tap(Part(*Row(3), "Prize/Chest"));
    EXPECT_EQ(OpenRewards(), std::vector{3}) << "one at a time";
    Happen("hunt");
    driver->Wait(0.5f);
    EXPECT_EQ(OpenRewards(), std::vector{3}) << "news don't close it";
    driver->SavePicture(testing::TempDir() + "boss_ranking.png");

    for (int i = 0; i < 60; ++i) driver->Swipe("Ranking/List", {0, 500});
    driver->Wait(2);
    const std::size_t last = Fighters();
    EXPECT_GT(last, 290u);
    ASSERT_TRUE(Row(static_cast<int>(last)));
    EXPECT_TRUE(OpenRewards().empty()) << "the row shows another place";
    for (int i = 0; i < 60; ++i) driver->Swipe("Ranking/List", {0, -500});
    driver->Wait(2);
    ASSERT_TRUE(Row(1));
    EXPECT_EQ(Part(*Row(1), "Name").GetInChildren<engine::Label>()->Text(), first);
}

TEST_F(BossEventTest, TheRewardIsCollectedOnce) {
    Start();
    EnterHome();
    Happen("bossend");
    Until([this] { return Reward() != nullptr; });
    int closed = 0;
    PanelsManager::Show(PanelType::BossEventReward,
                        BossEventRewardPanelConfig{.gift = Reward(), .onClose = [&closed] { ++closed; }});
    Until([this] { return driver->Sees("BossEventReward/Content/Collect"); });
    driver->Wait(1);
    EXPECT_EQ(driver->Text("Stage/Ribbon/Rank"), "Place " + std::to_string(Reward()->rank->Value()));
    driver->SavePicture(testing::TempDir() + "boss_reward.png");
    driver->Tap("BossEventReward/Content/Collect");
    Until([this] { return !Reward(); });
    EXPECT_EQ(closed, 1);
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("BossEventReward"));
}

}  // namespace
}  // namespace client
