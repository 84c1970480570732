#pragma once

#include "client/core/GamePanel.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Lets something look different as long as a certain panel is open.
class PanelOpenedListener final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PanelOpenedListener>& d);

private:
    using Panel = framework::GamePanel<PanelType, GamePanelSettings>;

    void Awake() override;

    void OnPanelOpened(const Panel& panel);
    void OnPanelClosed(const Panel& panel);

    PanelType _type{};
    engine::Ref<framework::MultiSwitch> _switch;
};

}  // namespace client
