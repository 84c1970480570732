#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "client/core/HeldValues.h"
#include "framework/core/IEventData.h"

namespace game::model {
class CritResult;
enum class RollSlotType : std::int32_t;
}  // namespace game::model

namespace client {

/// The result of a roll, as the screens present it.
struct RollResultEventData final : framework::IEventData {
    std::vector<game::model::RollSlotType> slots;
    game::model::RollSlotType rewardType{};
    std::int64_t value = 0;
    /// Null unless the roll was a critical attack.
    std::shared_ptr<const game::model::CritResult> critResult;
    /// The number of the update that contained the roll.
    std::int32_t updateNumber = 0;
    bool wasLevelUp = false;
    std::optional<std::int64_t> battleId;
    std::optional<std::int32_t> lineNo;
    /// How long the popup for a new level waits, in seconds.
    float showLevelUpDelay = 0;
    /// The values that are held back until the result has been presented.
    HeldValues held;
};

}  // namespace client
