#pragma once

#include "client/firstplay/TrainingScript.h"

namespace client {

/// The second training: side by side with the guild master, with gifts, shields and points from the mailbox.
class Training2_Steps {
public:
    /// `stepsCount` is the place of the first one in the whole tutorial.
    const StepScript::Steps& Get(std::int32_t stepsCount);

private:
    StepScript::Steps _steps;
    TrainingScript::DicePause _pause;
};

}  // namespace client
