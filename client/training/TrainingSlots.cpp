#include "client/training/TrainingSlots.h"

#include "client/battle/Trainings.h"
#include "client/core/GameServices.h"
#include "game/model/Events.h"

namespace client {

void TrainingSlots::Describe(engine::Descriptor<TrainingSlots>& d) {
    d.RequiredFields<&TrainingSlots::_isTrainingSwitch>();
}

void TrainingSlots::OnEnable() {
    Listen(this);
    Refresh();
}

void TrainingSlots::Refresh() {
    _isTrainingSwitch->SetState(GameServices::IsAnyTutorialActive() && !Trainings::Get().empty());
}

}  // namespace client
