#include "client/core/HomePopupOpener.h"

#include "client/core/PanelsManager.h"

namespace client {

void HomePopupOpener::Open(PanelType panel, Config config, Answer onOpen) {
    StopRoutine(_opening);
    _opening = StartRoutine(OpenWhenReady(panel, std::move(config), std::move(onOpen)));
}

engine::Routine HomePopupOpener::OpenWhenReady(PanelType panel, Config config, Answer onOpen) {
    const engine::Ref<PanelsManager> manager = GameServices::GetService<PanelsManager>();
    while (manager && manager->IsLoadingPanel()) co_await engine::NextFrame();
    if (manager) manager->ShowPanel(panel, config);
    const auto isOpen = [&] { return manager && manager->GetLastSettings(panel).first == config; };
    while (!isOpen() && manager && manager->IsLoadingPanel()) co_await engine::NextFrame();
    onOpen(isOpen());
}

}  // namespace client
