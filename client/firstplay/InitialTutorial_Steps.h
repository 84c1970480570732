#pragma once

#include "client/firstplay/Training1_Steps.h"
#include "client/firstplay/Training2_Steps.h"
#include "client/firstplay/Training3_Steps.h"

namespace client {

/// The whole first tutorial in its order: at home with the guild master, the first look at the own hero,
/// three trainings, a name and a guild. The server keeps places in this list, so it may only grow at its end.
class InitialTutorial_Steps {
public:
    const StepScript::Steps& Get();
    /// Where it begins, once the steps are there.
    std::int32_t FirstTraining() const { return _firstTraining; }

private:
    StepScript::Steps _steps;
    std::int32_t _firstTraining = 0;
    Training1_Steps _training1;
    Training2_Steps _training2;
    Training3_Steps _training3;
};

}  // namespace client
