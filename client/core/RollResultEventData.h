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

/// What a roll came to, as the screens show it.
struct RollResultEventData final : framework::IEventData {
    std::vector<game::model::RollSlotType> slots;
    game::model::RollSlotType rewardType{};
    std::int64_t value = 0;
    /// Only for a critical attack.
    std::shared_ptr<const game::model::CritResult> critResult;
    /// Of the update that brought the roll.
    std::int32_t updateNumber = 0;
    bool wasLevelUp = false;
    std::optional<std::int64_t> battleId;
    std::optional<std::int32_t> lineNo;
    /// Seconds that the popup for a new level waits.
    float showLevelUpDelay = 0;
    /// Until it is presented.
    HeldValues held;
};

}  // namespace client
