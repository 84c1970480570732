/*
 * Lists ways to open the event panels for pictures, each with a panel type, a name and a function
 * that shows the panel. The boss event and its ranking use the current event, while the reward and
 * the announcement are built from sample data in the code, so these two need no running event.
 */
#include "client/core/BattleLookup.h"
#include "client/core/BossEventConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/events/EventInfoPanel.h"
#include "client/rewards/GiftPopup.h"
#include "framework/databinding/Root.h"
#include "game/model/Battle.h"
#include "game/model/Gifts.h"

namespace client {
namespace {

// Returns 0 if there is no current event, and the panels are then opened with that id.
std::int64_t BossEvent() {
    const auto event = FindCurrentBossEvent();
    return event ? event->id : 0;
}

void ShowBossReward() {
    constexpr std::string_view GIFT =
        R"({"layout": 13, "rank": 2, "r1": 48250, "skin1": 508, "skin2": 153, "type": 11, "cnt": 200,
            "type2": 2, "cnt2": 150, "type3": 1, "cnt3": 2500})";
    PanelsManager::Show(
        PanelType::BossEventReward,
        GiftPopupConfig{.gift = framework::ReadTree<game::model::Gift>(GIFT, "a boss event's reward")});
}

// The end is counted from the current time, so the countdown starts at the same value whenever the
// picture is taken.
void ShowEventInfo(std::int64_t secondsLeft) {
    const std::string battle =
        R"({"eid": 501, "endts": )" + std::to_string(GameServices::GetCurrentTimestamp() + secondsLeft) + "}";
    PanelsManager::Show(
        PanelType::EventInfo,
        EventInfoConfig{framework::ReadTree<game::model::Battle>(battle, "a boss event"), {}});
}

// The name tells apart entries with the same panel type. `EventInfo` appears twice: with 140,000
// seconds left, which is 38 hours, 53 minutes and 20 seconds, and as "over" with an event that
// ends after one second.
constexpr PanelPicture PICTURES[] = {
    {PanelType::BossEvent, "",
     [] { PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = BossEvent()}); }, 2},
    {PanelType::BossEventRanking, "",
     [] {
         PanelsManager::Show(PanelType::BossEventRanking,
                             BossEventRankingPanelConfig{.bossEventId = BossEvent()});
     }},
    {PanelType::BossEventReward, "", ShowBossReward},
    {PanelType::EventInfo, "", [] { ShowEventInfo(140'000); }},
    {PanelType::EventInfo, "over", [] { ShowEventInfo(1); }, 3},
};

}  // namespace

std::span<const PanelPicture> EventsPictures() {
    // The span stays valid because the array has static storage.
    return PICTURES;
}

}  // namespace client
