#pragma once

#include <cstdint>
#include <memory>

#include "framework/core/IEventData.h"

namespace game::model {
class BattleMove;
}

/// What the roll buttons and the dice tell each other.
namespace client {

/// A roll starts or has failed.
struct DiceRollEventData final : framework::IEventData {
    enum class ActionType : std::int32_t { None = 0, Start = 1, Error = 2 };

    explicit DiceRollEventData(ActionType a) : action(a) {}

    const ActionType action;
};

struct DiceAnimationFinishedEventData final : framework::IEventData {
    explicit DiceAnimationFinishedEventData(std::shared_ptr<const game::model::BattleMove> m)
        : move(std::move(m)) {}

    const std::shared_ptr<const game::model::BattleMove> move;
};

/// The dice have come to where the roll's result may be told.
struct ShowRollResultEventData final : framework::IEventData {
    explicit ShowRollResultEventData(std::shared_ptr<const game::model::BattleMove> m) : move(std::move(m)) {}

    const std::shared_ptr<const game::model::BattleMove> move;
};

}  // namespace client
