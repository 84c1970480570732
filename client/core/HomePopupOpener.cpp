#include "client/core/HomePopupOpener.h"

#include <algorithm>

#include "client/core/PanelsManager.h"

namespace client {
namespace {

/// The place in the guild comes right after the level that has changed it.
constexpr int FRAMES_BETWEEN = 2;

/// By what a new level or a purchase brings, by a screen, which comes before the home screen is switched off,
/// or by what is still loading.
bool IsHomeCovered() {
    const auto* const manager = GameServices::GetService<PanelsManager>();
    if (!manager) return false;
    return manager->IsLoadingPanel() || std::ranges::any_of(manager->BackStack(), [manager](PanelType type) {
               const auto* const panel = manager->FindCurrentPanel(type);
               const bool isScreen = panel && panel->Settings().isFullScreen && type != manager->FirstPanel();
               return isScreen || type == PanelType::LevelUp || type == PanelType::RewardsPopup ||
                      type == PanelType::GuildRankingPositionChangedPanel;
           });
}

}  // namespace

engine::Routine HomePopupOpener::AwaitTurn() {
    while (IsHomeCovered()) {
        while (IsHomeCovered()) co_await engine::NextFrame();
        co_await engine::Frames(FRAMES_BETWEEN);
    }
}

void HomePopupOpener::Open(PanelType panel, Config config, Answer onOpen) {
    StopRoutine(_opening);
    _opening = StartRoutine(OpenWhenReady(panel, std::move(config), std::move(onOpen)));
}

engine::Routine HomePopupOpener::OpenWhenReady(PanelType panel, Config config, Answer onOpen) {
    co_await AwaitTurn();
    const engine::Ref<PanelsManager> manager = GameServices::GetService<PanelsManager>();
    if (manager) manager->ShowPanel(panel, config);
    const auto isOpen = [&] { return manager && manager->GetLastSettings(panel).first == config; };
    while (!isOpen() && manager && manager->IsLoadingPanel()) co_await engine::NextFrame();
    onOpen(isOpen());
}

}  // namespace client
