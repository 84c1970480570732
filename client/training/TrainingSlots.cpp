/*
 * Turns the switch on only if a tutorial is active and there is at least one training to show.
 */
#include "client/training/TrainingSlots.h"

#include "client/battle/Trainings.h"
#include "client/core/GameServices.h"

namespace client {

void TrainingSlots::Describe(engine::Descriptor<TrainingSlots>& d) {
    d.RequiredFields<&TrainingSlots::_isTrainingSwitch>();
}

void TrainingSlots::Refresh() {
    _isTrainingSwitch->SetState(GameServices::IsAnyTutorialActive() && !Trainings::Get().empty());
}

}  // namespace client
