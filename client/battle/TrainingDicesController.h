#pragma once

#include <functional>

#include "client/battle/DicesController.h"

namespace client {

/// The dice of trainings. They can pause so that a tutorial can explain what the player has rolled.
class TrainingDicesController final : public DicesController {
public:
    static void Describe(engine::Descriptor<TrainingDicesController>& d);

    /// Makes the dice pause the next time they land: `action` is called, and the dice continue once
    /// `blockingFunc` returns true. Either may be empty.
    void SetupPauseAction(std::function<void()> action, std::function<bool()> blockingFunc);

    void AnimationFinished() override;

private:
    static engine::Routine ContinueWhenAllowed(engine::Ref<TrainingDicesController> dices);

    std::function<void()> _pauseAction;
    std::function<bool()> _blockingFunc;
};

}  // namespace client
