#pragma once

#include "client/firstplay/TrainingScript.h"

namespace client {

/// The third training: the last line of a battle between two guilds, against the clock.
class Training3_Steps {
public:
    /// `stepsCount` is the index of the first of these steps in the whole tutorial.
    const StepScript::Steps& Get(std::int32_t stepsCount);

private:
    StepScript::Steps _steps;
};

}  // namespace client
