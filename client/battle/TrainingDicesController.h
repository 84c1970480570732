#pragma once

#include <functional>

#include "client/battle/DicesController.h"

namespace client {

/// The dice of the trainings, which may stop to explain what the player has rolled.
class TrainingDicesController final : public DicesController {
public:
    static void Describe(engine::Descriptor<TrainingDicesController>& d);

    /// For the next landing: what to do then, and when the dice may go on. Either may be missing.
    void SetupPauseAction(std::function<void()> action, std::function<bool()> blockingFunc);

    void AnimationFinished() override;

private:
    static engine::Routine GoOnWhenAllowed(engine::Ref<TrainingDicesController> dices);

    std::function<void()> _pauseAction;
    std::function<bool()> _blockingFunc;
};

}  // namespace client
