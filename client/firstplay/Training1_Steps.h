#pragma once

#include "client/firstplay/TrainingScript.h"

namespace client {

/// The first training: the player fights alone against a straw man and learns what the dice can show.
class Training1_Steps {
public:
    /// `stepsCount` is the index of the first of these steps in the whole tutorial.
    const StepScript::Steps& Get(std::int32_t stepsCount);

private:
    StepScript::Steps _steps;
    TrainingScript::DicePause _pause;
};

}  // namespace client
