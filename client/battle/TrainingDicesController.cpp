/*
 * Inserts an optional pause between the landing of the dice and their celebration, controlled by
 * two callbacks that are each used up by one landing.
 */
#include "client/battle/TrainingDicesController.h"

namespace client {

void TrainingDicesController::Describe(engine::Descriptor<TrainingDicesController>& d) {
    d.Base<DicesController>();
}

void TrainingDicesController::SetupPauseAction(std::function<void()> action,
                                               std::function<bool()> blockingFunc) {
    _pauseAction = std::move(action);
    _blockingFunc = std::move(blockingFunc);
}

void TrainingDicesController::AnimationFinished() {
    if (!CountDownAnimations()) return;
    // Taken out before the call, so it runs once and may itself set up the next pause.
    if (const auto action = std::exchange(_pauseAction, nullptr)) action();
    StartRoutine(ContinueWhenAllowed(this));
}

// Reads `_blockingFunc` anew in each frame, so replacing it changes the condition of a running
// pause. If it is empty, there is no wait.
engine::Routine TrainingDicesController::ContinueWhenAllowed(engine::Ref<TrainingDicesController> dices) {
    while (dices->_blockingFunc && !dices->_blockingFunc()) co_await engine::NextFrame();
    dices->_blockingFunc = nullptr;
    dices->CelebrateOrFinish();
}

}  // namespace client
