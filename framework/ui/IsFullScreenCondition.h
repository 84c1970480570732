#pragma once

#include "engine/core/Component.h"
#include "framework/ui/PanelConfig.h"

namespace framework {

/// Can make the screen on the same node open as a popup, depending on what it is opened with.
class IsFullScreenCondition : public engine::Component {
public:
    /// Returns whether the panel should be a screen. `config` may be null.
    virtual bool GetCondition(const PanelConfig* config) const = 0;
};

}  // namespace framework
