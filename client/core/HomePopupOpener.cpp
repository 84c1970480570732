#include "client/core/HomePopupOpener.h"

#include <algorithm>

#include "client/core/PanelsManager.h"

namespace client {
namespace {

/// By the celebration of a new level or a purchase, or by a screen: that comes before the home screen is
/// switched off.
bool IsHomeCovered(const PanelsManager& manager) {
    return std::ranges::any_of(manager.BackStack(), [&](PanelType type) {
        const auto* const panel = manager.FindCurrentPanel(type);
        const bool isScreen = panel && panel->Settings().isFullScreen && type != manager.FirstPanel();
        return isScreen || type == PanelType::LevelUp || type == PanelType::RewardsPopup;
    });
}

}  // namespace

void HomePopupOpener::Open(PanelType panel, Config config, Answer onOpen) {
    StopRoutine(_opening);
    _opening = StartRoutine(OpenWhenReady(panel, std::move(config), std::move(onOpen)));
}

engine::Routine HomePopupOpener::OpenWhenReady(PanelType panel, Config config, Answer onOpen) {
    const engine::Ref<PanelsManager> manager = GameServices::GetService<PanelsManager>();
    while (manager && (manager->IsLoadingPanel() || IsHomeCovered(*manager))) co_await engine::NextFrame();
    if (manager) manager->ShowPanel(panel, config);
    const auto isOpen = [&] { return manager && manager->GetLastSettings(panel).first == config; };
    while (!isOpen() && manager && manager->IsLoadingPanel()) co_await engine::NextFrame();
    onOpen(isOpen());
}

}  // namespace client
