/*
 * Sets a switch to 1 while a tutorial is active and its current step lies within the optional
 * limits.
 */
#include "client/notices/TutorialEnabledSwitch.h"

#include "client/core/GameServices.h"
#include "framework/ui/TutorialManager.h"

namespace client {

void TutorialEnabledSwitch::Describe(engine::Descriptor<TutorialEnabledSwitch>& d) {
    d.RequiredFields<&TutorialEnabledSwitch::_switch>();
    d.Fields<&TutorialEnabledSwitch::_tutorialStepMin, &TutorialEnabledSwitch::_tutorialStepMax>();
}

void TutorialEnabledSwitch::Refresh() {
    const auto* const tutorials = GameServices::TutorialManager();
    const int step = tutorials ? tutorials->CurrentStepIndex() : 0;
    // If both limits are set, both must hold: with a minimum of 5 and a maximum of 2, only steps 3
    // and 4 give 1.
    _switch->SetState(tutorials && tutorials->IsAnyTutorialActive() &&
                      (_tutorialStepMin < 0 || step < _tutorialStepMin) &&
                      (_tutorialStepMax < 0 || step > _tutorialStepMax));
}

}  // namespace client
