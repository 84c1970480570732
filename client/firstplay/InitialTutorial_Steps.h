#pragma once

#include "client/firstplay/Training1_Steps.h"
#include "client/firstplay/Training2_Steps.h"
#include "client/firstplay/Training3_Steps.h"

namespace client {

/// All steps of the first tutorial in their order: the guild master on the home screen, the player's own
/// hero, three trainings, the name and the guild. The server saves indexes into this list: if steps are
/// inserted or removed, players may return to the wrong one.
class InitialTutorial_Steps {
public:
    const StepScript::Steps& Get();
    /// The index of the first training's first step. Valid after `Get`.
    std::int32_t FirstTraining() const { return _firstTraining; }

private:
    StepScript::Steps _steps;
    std::int32_t _firstTraining = 0;
    Training1_Steps _training1;
    Training2_Steps _training2;
    Training3_Steps _training3;
};

}  // namespace client
