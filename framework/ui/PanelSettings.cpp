/*
 * Copies the template's settings of a panel into the public values that apply while it is open.
 */
#include "framework/ui/PanelSettings.h"

#include "engine/core/Node.h"
#include "framework/ui/IsFullScreenCondition.h"

namespace framework {

void PanelSettings::Describe(engine::Descriptor<PanelSettings>& d) {
    d.Fields<&PanelSettings::_isFullScreen, &PanelSettings::_coverWholeScreen,
             &PanelSettings::_canBackToThisPanel, &PanelSettings::_allowSimpleClose,
             &PanelSettings::_allowCloseWithAndroidBackButton>();
}

void PanelSettings::GenerateSettings(const PanelConfig* config, const engine::Node& panel) {
    const auto* const condition = panel.Get<IsFullScreenCondition>();
    // The condition can only turn a screen into a popup: if `_isFullScreen` is false, the result
    // is false. Without a condition, the template's value counts.
    isFullScreen = _isFullScreen && (!condition || condition->GetCondition(config));
    coverWholeScreen = _coverWholeScreen;
    canBackToThisPanel = _canBackToThisPanel;
    allowSimpleClose = _allowSimpleClose;
    allowCloseWithAndroidBackButton = _allowCloseWithAndroidBackButton;
}

}  // namespace framework
