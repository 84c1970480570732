#pragma once

#include "engine/data/Descriptor.h"
#include "framework/ui/PanelConfig.h"

namespace framework {

/// How a panel behaves together with other panels. Templates set the private fields. The public values are
/// calculated from them each time the panel is opened.
class PanelSettings {
public:
    static void Describe(engine::Descriptor<PanelSettings>& d);

    virtual ~PanelSettings() = default;

    /// Calculates the public values. `config` may be null.
    virtual void GenerateSettings(const PanelConfig* config, const engine::Node& panel);

    /// Whether the panel is a screen, not a popup.
    bool isFullScreen = false;
    /// Whether a popup hides everything below it, as a screen does.
    bool coverWholeScreen = false;
    /// Whether a screen stays on the stack when a screen other than home is opened, so that the player can
    /// return to it.
    bool canBackToThisPanel = false;
    /// Whether `GamePanel::Close` closes the panel. `ForceClose` ignores this setting.
    bool allowSimpleClose = false;
    bool allowCloseWithAndroidBackButton = false;

private:
    bool _isFullScreen = true;
    bool _coverWholeScreen = false;
    bool _canBackToThisPanel = false;
    bool _allowSimpleClose = true;
    bool _allowCloseWithAndroidBackButton = true;
};

}  // namespace framework
