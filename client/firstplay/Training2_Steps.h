#pragma once

#include "client/firstplay/TrainingScript.h"

namespace client {

/// The second training: the player fights side by side with the guild master and learns about gifts, shields
/// and attack points.
class Training2_Steps {
public:
    /// `stepsCount` is the index of the first of these steps in the whole tutorial.
    const StepScript::Steps& Get(std::int32_t stepsCount);

private:
    StepScript::Steps _steps;
    TrainingScript::DicePause _pause;
};

}  // namespace client
