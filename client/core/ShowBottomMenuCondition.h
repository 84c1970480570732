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

/// Whether a panel was opened to play, and not just to watch. `TConfig::isPreview` distinguishes the two.
template <class TConfig>
bool IsOpenedToPlay(const framework::PanelConfig* config) {
    const auto* const own = framework::ConfigAs<TConfig>(config);
    return own && !own->isPreview;
}

}  // namespace client
