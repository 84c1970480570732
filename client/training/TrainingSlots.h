#pragma once

#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TutorialStepChangedDataSet.h"

namespace game::model {
struct TutorialStoppedEventData;
}

namespace client {

/// The trainings stand on the home screen for as long as a tutorial leads to them.
class TrainingSlots final : public engine::Component,
                            public framework::Listens<framework::TutorialStepChangedDataSet,
                                                      game::model::TutorialStoppedEventData> {
public:
    static void Describe(engine::Descriptor<TrainingSlots>& d);

    void OnEvent(const framework::TutorialStepChangedDataSet&) override { Refresh(); }
    void OnEvent(const game::model::TutorialStoppedEventData&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    void Refresh();

    engine::Ref<framework::MultiSwitch> _isTrainingSwitch;
};

}  // namespace client
