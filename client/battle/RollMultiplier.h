#pragma once

#include <optional>
#include <vector>

#include "client/core/Refreshed.h"
#include "client/core/UpdateEvents.h"
#include "engine/core/Routine.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// By how much rolls are multiplied, in what they cost and in what they bring. A tap leads to the next step
/// that the player's energy covers. When it covers a higher one than before, a hint says so for a while.
class RollMultiplier final : public Refreshed<EnergyUpdateExecute> {
public:
    static void Describe(engine::Descriptor<RollMultiplier>& d);

    std::int32_t GetMultiplier() const { return GetMultiplier(_index); }
    /// Of the highest step that the energy covered when it was last looked at.
    std::int32_t GetMaxMultiplier() const { return GetMultiplier(_maxIndex); }
    std::int32_t GetRequiredEnergy(std::int32_t index) const;
    std::int32_t GetMaxMultiplierIndex() const;

    void Next();
    /// While the dice roll by themselves, the steps stay that the player could afford when they began.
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
    /// Each step, and the energy that one has to have for it.
    std::vector<std::int32_t> _values;
    std::vector<std::int32_t> _energy;

    /// Who has chosen the step: the battle's screen outlives a logout.
    std::optional<std::int64_t> _player;
    std::int32_t _index = 0;
    std::optional<std::int32_t> _maxForcedIndex;
    std::int32_t _maxIndex = 0;
    std::int32_t _showedIndex = 0;
    engine::RoutineHandle _hiding;
};

}  // namespace client
