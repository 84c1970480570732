#pragma once

#include "client/core/Refreshed.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TutorialStepChangedDataSet.h"
#include "game/model/Events.h"

namespace client {

/// Shows the trainings on the home screen while a tutorial is running.
class TrainingSlots final
    : public Refreshed<framework::TutorialStepChangedDataSet, game::model::TutorialStoppedEventData> {
public:
    static void Describe(engine::Descriptor<TrainingSlots>& d);

private:
    void Refresh() override;

    engine::Ref<framework::MultiSwitch> _isTrainingSwitch;
};

}  // namespace client
