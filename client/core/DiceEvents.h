#pragma once

#include <cstdint>
#include <memory>

#include "client/core/RollResultEventData.h"

/// What the roll buttons and the dice tell each other.
namespace client {

/// A roll starts or has failed.
struct DiceRollEventData final : framework::IEventData {
    enum class ActionType : std::int32_t { None = 0, Start = 1, Error = 2 };

    explicit DiceRollEventData(ActionType a) : action(a) {}

    const ActionType action;
};

/// The roll as it was answered: by the time of these events the state tree may already hold the next one.
/// Null for dice that had nothing to show.
using RolledMove = std::shared_ptr<const RollResultEventData>;

struct DiceAnimationFinishedEventData final : framework::IEventData {
    explicit DiceAnimationFinishedEventData(RolledMove m) : move(std::move(m)) {}

    const RolledMove move;
};

/// The dice have come to where the roll's result may be told.
struct ShowRollResultEventData final : framework::IEventData {
    explicit ShowRollResultEventData(RolledMove m) : move(std::move(m)) {}

    const RolledMove move;
};

}  // namespace client
