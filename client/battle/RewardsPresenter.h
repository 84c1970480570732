#pragma once

#include <vector>

#include "client/core/GamePanel.h"
#include "client/core/RollResultEventData.h"
#include "engine/core/Node.h"
#include "engine/core/Routine.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Shows the result of a roll. Shields, and usually energy, then fly from there to the top bar, and attack
/// points to the score or, in a boss event, to the player's rank. A critical attack is announced twice: the
/// second time opens its panel, which releases its experience and attack points.
class RewardsPresenter final : public engine::Component {
public:
    static void Describe(engine::Descriptor<RewardsPresenter>& d);

    /// Null clears the previous result, but not before players have been able to read it.
    void OnRollResult(const RollResultEventData* result);

private:
    void OnEnable() override;
    void OnDisable() override;

    /// Stops showing a gift as the result when the panel for sending it has closed.
    void OnPanelClosed(const framework::GamePanel<PanelType, GamePanelSettings>& panel);
    void Show(game::model::RollSlotType type, std::int64_t amount);
    /// Clears the result, but waits if it has only just appeared.
    void Clear();
    void ShowCritResult(std::int64_t amount);
    void ShowCritPanel(const RollResultEventData& result);
    void ReleaseEnergyAndShields(const RollResultEventData& result) const;
    void ReleaseRest(const RollResultEventData& result) const;

    /// The state is the `RollSlotType` of the result.
    engine::Ref<framework::MultiSwitch> _slots;
    std::vector<engine::Ref<framework::TextSetter>> _amounts;
    engine::Ref<engine::Node> _animationStartPosition;
    /// The state is the number of coins.
    engine::Ref<framework::MultiSwitch> _smallCoins;
    engine::Ref<framework::MultiSwitch> _bigCoins;
    /// When the latest result appeared, in game time.
    double _shownSince = 0;
    engine::RoutineHandle _clearing;
    /// Whether the next announcement of a critical attack is its second one.
    bool _showCritPanel = false;
};

}  // namespace client
