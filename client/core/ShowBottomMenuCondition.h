#pragma once

#include "engine/core/Component.h"
#include "framework/ui/PanelConfig.h"

namespace client {

/// Lets the panel on the same node show the bottom menu only for some openings.
class ShowBottomMenuCondition : public engine::Component {
public:
    /// The configuration may be null.
    virtual bool GetCondition(const framework::PanelConfig* config) const = 0;
};

/// For conditions of panels that can be opened only to watch, with an `isPreview` in their configuration.
template <class TConfig>
bool IsOpenedToPlay(const framework::PanelConfig* config) {
    const auto* const own = framework::ConfigAs<TConfig>(config);
    return own && !own->isPreview;
}

}  // namespace client
