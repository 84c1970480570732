#include "client/core/HomePopupOpener.h"

#include <algorithm>

#include "client/core/PanelsManager.h"

namespace client {
namespace {

/// How many frames to wait after the home screen was uncovered. Another popup may follow right away: a new
/// level can change the player's position in the guild.
constexpr int FRAMES_BETWEEN = 2;

/// Whether a panel is loading, or one is open for which the home screen's popups have to wait: a screen, a
/// new level, rewards, or a new position in the guild. Screens count as soon as they are on the stack, which
/// is before the home screen is deactivated.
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
