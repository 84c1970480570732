#pragma once

#include "client/core/Refreshed.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TutorialStepChangedDataSet.h"
#include "game/model/Events.h"

namespace client {

/// Changes a part of a screen during all steps of tutorials, or only during some.
class TutorialEnabledSwitch final
    : public Refreshed<game::model::TutorialStoppedEventData, framework::TutorialStepChangedDataSet> {
public:
    static void Describe(engine::Descriptor<TutorialEnabledSwitch>& d);

    void Refresh() override;

private:
    engine::Ref<framework::MultiSwitch> _switch;
    /// In spite of their names, these limit the steps to those before `_tutorialStepMin` and after
    /// `_tutorialStepMax`. A negative value is no limit.
    int _tutorialStepMin = -1;
    int _tutorialStepMax = -1;
};

}  // namespace client
