#pragma once

#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TutorialStepChangedDataSet.h"
#include "game/model/Events.h"

namespace client {

/// Lets a part of a screen look different during some steps of tutorials, or during all of them.
class TutorialEnabledSwitch final : public engine::Component,
                                    public framework::Listens<game::model::TutorialStoppedEventData,
                                                              framework::TutorialStepChangedDataSet> {
public:
    static void Describe(engine::Descriptor<TutorialEnabledSwitch>& d);

    /// Whether the step comes before the first bound and after the second one. A negative bound doesn't
    /// count.
    static bool IsStepWithin(int step, int tutorialStepMin, int tutorialStepMax);

    void OnEvent(const game::model::TutorialStoppedEventData&) override { Refresh(); }
    void OnEvent(const framework::TutorialStepChangedDataSet&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    void Refresh();

    engine::Ref<framework::MultiSwitch> _switch;
    int _tutorialStepMin = -1;
    int _tutorialStepMax = -1;
};

}  // namespace client
