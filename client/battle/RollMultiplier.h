#pragma once

#include <optional>
#include <vector>

#include "client/core/Refreshed.h"
#include "client/core/UpdateEvents.h"
#include "engine/core/Routine.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// The button that multiplies the cost and the results of rolls. A tap selects the next multiplier, or the
/// first one if there is no next one or the player doesn't have enough energy for it. A hint appears when the
/// player's energy has become sufficient for a higher multiplier than the selected one. This is checked when
/// the screen opens, and whenever energy that was held back is released.
class RollMultiplier final : public Refreshed<EnergyUpdateExecute> {
public:
    static void Describe(engine::Descriptor<RollMultiplier>& d);

    std::int32_t GetMultiplier() const { return GetMultiplier(_index); }
    /// Returns the highest multiplier for which the player had enough energy at the last refresh.
    std::int32_t GetMaxMultiplier() const { return GetMultiplier(_maxIndex); }
    std::int32_t GetRequiredEnergy(std::int32_t index) const;
    std::int32_t GetMaxMultiplierIndex() const;

    void Next();
    /// Call this when automatic rolling starts or ends. Doesn't save the multiplier, but remembers the
    /// highest step that is affordable at the start: until automatic rolling ends, the player can choose all
    /// steps up to it.
    void SaveMultiplier(bool isAuto);
    void SetupTooltip();
    void ChangeTooltipState(bool state);

private:
    void Refresh() override;

    std::int32_t GetMultiplier(std::int32_t index) const;
    void ShowNumber();

    engine::Ref<framework::TextSetter> _number;
    engine::Ref<framework::MultiSwitch> _tooltipSwitch;
    engine::Ref<framework::TextSetter> _tooltip;
    /// The multiplier of each step, and the energy that the player needs to choose it.
    std::vector<std::int32_t> _values;
    std::vector<std::int32_t> _energy;

    /// The player whose saved step is selected. The battle screen survives a logout, so `Refresh` loads the
    /// step again if somebody else has logged in.
    std::optional<std::int64_t> _player;
    std::int32_t _index = 0;
    std::optional<std::int32_t> _maxForcedIndex;
    std::int32_t _maxIndex = 0;
    std::int32_t _showedIndex = 0;
    engine::RoutineHandle _hiding;
};

}  // namespace client
