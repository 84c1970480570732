#pragma once

#include <cstdint>
#include <memory>

#include "client/core/RollResultEventData.h"

/// Events between the roll buttons and the dice.
namespace client {

/// A roll has started or failed.
struct DiceRollEventData final : framework::IEventData {
    enum class ActionType : std::int32_t { None = 0, Start = 1, Error = 2 };

    explicit DiceRollEventData(ActionType a) : action(a) {}

    const ActionType action;
};

/// The result of a roll, copied because the state tree may already contain the next roll when these events
/// are raised. Null if the dice had nothing to show.
using RolledMove = std::shared_ptr<const RollResultEventData>;

struct DiceAnimationFinishedEventData final : framework::IEventData {
    explicit DiceAnimationFinishedEventData(RolledMove m) : move(std::move(m)) {}

    const RolledMove move;
};

/// The roll's result can be shown now: the animation of the dice has reached that point, or was cut short.
struct ShowRollResultEventData final : framework::IEventData {
    explicit ShowRollResultEventData(RolledMove m) : move(std::move(m)) {}

    const RolledMove move;
};

}  // namespace client
