#pragma once

#include "engine/core/Component.h"
#include "framework/ui/PanelConfig.h"

namespace framework {

/// Lets the panel on the same node be a screen for some openings and a popup for others.
class IsFullScreenCondition : public engine::Component {
public:
    /// The configuration may be null.
    virtual bool GetCondition(const PanelConfig* config) const = 0;
};

}  // namespace framework
