#pragma once

#include "client/core/GamePanel.h"
#include "client/core/PanelConfigs.h"
#include "engine/canvas/Label.h"

namespace client {

/// Tells the player that this version of the game is too old. All that the player can do here is open the
/// store.
class GameUpdateRequiredPanel final : public PanelWith<GameUpdateRequiredPanelConfig> {
public:
    static void Describe(engine::Descriptor<GameUpdateRequiredPanel>& d);

    PanelType Type() const override { return PanelType::GameUpdateRequired; }

    void OpenStore();

private:
    void Setup(const GameUpdateRequiredPanelConfig& config) override;

    engine::Ref<engine::Label> _currentVersion;
    engine::Ref<engine::Label> _minVersion;
};

}  // namespace client
