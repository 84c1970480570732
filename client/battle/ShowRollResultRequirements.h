#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "game/model/BattleMove.h"

namespace client {

/// Lists which results are announced at the first and at the second moment of the dice's celebration. Each
/// result must be in one of the lists, and critical attacks in both: their panel opens at the second moment.
class ShowRollResultRequirements final : public engine::Component {
public:
    using RollSlotType = game::model::RollSlotType;

    static void Describe(engine::Descriptor<ShowRollResultRequirements>& d) {
        d.RequiredFields<&ShowRollResultRequirements::_rollTypesForResult1,
                         &ShowRollResultRequirements::_rollTypesForResult2>();
    }

    bool IsMetForShowRollResult1(RollSlotType type) const { return Contains(_rollTypesForResult1, type); }
    bool IsMetForShowRollResult2(RollSlotType type) const { return Contains(_rollTypesForResult2, type); }

private:
    static bool Contains(const std::vector<RollSlotType>& types, RollSlotType type) {
        return std::ranges::find(types, type) != types.end();
    }

    std::vector<RollSlotType> _rollTypesForResult1;
    std::vector<RollSlotType> _rollTypesForResult2;
};

}  // namespace client
