#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/season/SeasonBattlesPanel.h"
#include "client/season/SeasonRegistration.h"

namespace client {
namespace {

void ShowCalendar() {
    PanelsManager::Show(PanelType::SeasonBattles);
    const auto showTab = [] {
        PanelsManager::GetShowedPanel<SeasonBattlesPanel>(PanelType::SeasonBattles)->OnClickTab(1);
    };
    GameServices::CoroutineRunner()->ScheduleWithSeconds(showTab, 1);
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::SeasonPanel},
    {PanelType::SeasonBattles},
    {PanelType::SeasonBattles, "calendar", ShowCalendar, 2},
};

}  // namespace

std::span<const PanelPicture> SeasonPictures() {
    return PICTURES;
}

}  // namespace client
