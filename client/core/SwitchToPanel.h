#pragma once

#include "client/core/PanelType.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Opens a panel. Buttons call `SwitchPanel`.
class SwitchToPanel final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SwitchToPanel>& d);

    void SwitchPanel();

private:
    PanelType _panelType{};
};

}  // namespace client
