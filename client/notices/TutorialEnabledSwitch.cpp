#include "client/notices/TutorialEnabledSwitch.h"

#include "client/core/GameServices.h"
#include "framework/ui/TutorialManager.h"

namespace client {

void TutorialEnabledSwitch::Describe(engine::Descriptor<TutorialEnabledSwitch>& d) {
    d.RequiredFields<&TutorialEnabledSwitch::_switch>();
    d.Fields<&TutorialEnabledSwitch::_tutorialStepMin, &TutorialEnabledSwitch::_tutorialStepMax>();
}

bool TutorialEnabledSwitch::IsStepWithin(int step, int tutorialStepMin, int tutorialStepMax) {
    return (tutorialStepMin < 0 || step < tutorialStepMin) && (tutorialStepMax < 0 || step > tutorialStepMax);
}

void TutorialEnabledSwitch::OnEnable() {
    Listen(this);
    Refresh();
}

void TutorialEnabledSwitch::Refresh() {
    const auto* const tutorials = GameServices::TutorialManager();
    _switch->SetState(tutorials && tutorials->IsAnyTutorialActive() &&
                      IsStepWithin(tutorials->CurrentStepIndex(), _tutorialStepMin, _tutorialStepMax));
}

}  // namespace client
