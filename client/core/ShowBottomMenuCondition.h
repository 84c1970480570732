#pragma once

#include "engine/core/Component.h"
#include "framework/ui/PanelConfig.h"

namespace client {

/// Decides whether the panel on the same node shows the bottom menu, each time the panel is opened.
class ShowBottomMenuCondition : public engine::Component {
public:
    /// `config` may be null.
    virtual bool GetCondition(const framework::PanelConfig* config) const = 0;
};

/// Whether the player can play in a panel that can also be opened just to watch. `TConfig` has an `isPreview`
/// for that.
template <class TConfig>
bool IsOpenedToPlay(const framework::PanelConfig* config) {
    const auto* const own = framework::ConfigAs<TConfig>(config);
    return own && !own->isPreview;
}

}  // namespace client
