#pragma once

#include "engine/data/Descriptor.h"
#include "framework/ui/PanelConfig.h"

namespace framework {

/// How a panel behaves among others: what its template says, and what of it holds for the present opening.
class PanelSettings {
public:
    static void Describe(engine::Descriptor<PanelSettings>& d);

    virtual ~PanelSettings() = default;

    /// Decides the values below for an opening. The configuration may be null.
    virtual void GenerateSettings(const PanelConfig* config, const engine::Node& panel);

    /// A screen, not a popup.
    bool isFullScreen = false;
    /// A popup that still hides everything below it.
    bool coverWholeScreen = false;
    /// Whether a screen stays in the history when another one is opened over it.
    bool canBackToThisPanel = false;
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
