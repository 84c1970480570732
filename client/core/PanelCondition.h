#pragma once

#include "client/core/PanelsManager.h"

namespace client {

/// Takes its object away as long as the game has no such panel: for buttons that would lead nowhere.
class PanelCondition final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PanelCondition>& d) {
        d.Field("panel", &PanelCondition::_panel).Required();
    }

private:
    void Awake() override {
        const auto* const manager = GameServices::GetService<PanelsManager>();
        if (!manager || !manager->HasPanel(_panel)) Owner().SetActive(false);
    }

    PanelType _panel{};
};

}  // namespace client
