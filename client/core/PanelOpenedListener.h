#pragma once

#include <set>
#include <vector>

#include "client/core/GamePanel.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Changes the appearance of a part of the bottom menu while a certain panel is open, unless one of the
/// popups in `_unless` is open, too.
class PanelOpenedListener final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PanelOpenedListener>& d);

private:
    using Panel = framework::GamePanel<PanelType, GamePanelSettings>;

    void Awake() override;

    void OnPanelOpened(const Panel& panel);
    void OnPanelClosed(const Panel& panel);
    void Follow(PanelType type, bool isOpen);

    PanelType _type{};
    std::vector<PanelType> _unless;
    engine::Ref<framework::MultiSwitch> _switch;

    bool _isOpen = false;
    /// The popups in `_unless` that are open.
    std::set<PanelType> _openExceptions;
};

}  // namespace client
