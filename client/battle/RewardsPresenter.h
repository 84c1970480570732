#pragma once

#include <vector>

#include "client/core/GamePanel.h"
#include "client/core/RollResultEventData.h"
#include "engine/core/Node.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Says what a roll has brought, and lets it fly from there to the top bar. A critical attack comes twice:
/// the second time it opens its panel, which hands out the rest.
class RewardsPresenter final : public engine::Component {
public:
    static void Describe(engine::Descriptor<RewardsPresenter>& d);

    /// Null clears what the last one has left.
    void OnRollResult(const RollResultEventData* result);

private:
    void OnEnable() override;
    void OnDisable() override;

    /// A gift that has been sent is no longer announced.
    void OnPanelClosed(const framework::GamePanel<PanelType, GamePanelSettings>& panel);
    void ShowAmount(std::int64_t amount);
    void ShowCritResult(std::int64_t amount);
    void ShowCritPanel(const RollResultEventData& result);
    void ReleaseAll(const RollResultEventData& result) const;
    void ReleaseEnergyAndShields(const RollResultEventData& result) const;
    void ReleaseRest(const RollResultEventData& result) const;

    /// By the face that was rolled.
    engine::Ref<framework::MultiSwitch> _slots;
    std::vector<engine::Ref<framework::TextSetter>> _amounts;
    engine::Ref<engine::Node> _animationStartPosition;
    /// By their number.
    engine::Ref<framework::MultiSwitch> _smallCoins;
    engine::Ref<framework::MultiSwitch> _bigCoins;
    /// The next critical attack is told for the second time.
    bool _showCritPanel = false;
};

}  // namespace client
