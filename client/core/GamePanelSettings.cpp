/*
 * Computes the public flags from the private, described ones, which stay unchanged, so that each
 * call starts from the same values whatever the last config led to.
 */
#include "client/core/GamePanelSettings.h"

#include "client/core/ShowBottomMenuCondition.h"
#include "engine/core/Node.h"

namespace client {

void GamePanelSettings::Describe(engine::Descriptor<GamePanelSettings>& d) {
    d.Base<PanelSettings>();
    d.Fields<&GamePanelSettings::_showsTopMenu, &GamePanelSettings::_showsBottomMenu,
             &GamePanelSettings::_showsChatNotifier, &GamePanelSettings::_locksTopMenu>();
}

void GamePanelSettings::GenerateSettings(const framework::PanelConfig* config, const engine::Node& panel) {
    PanelSettings::GenerateSettings(config, panel);
    const auto* const condition = panel.Get<ShowBottomMenuCondition>();
    showsTopMenu = _showsTopMenu;
    // A condition can only hide the menu: if `_showsBottomMenu` is false, it isn't even asked.
    // Without such a component, the flag decides alone.
    showsBottomMenu = _showsBottomMenu && (!condition || condition->GetCondition(config));
    showsChatNotifier = _showsChatNotifier;
    locksTopMenu = _locksTopMenu;
}

}  // namespace client
