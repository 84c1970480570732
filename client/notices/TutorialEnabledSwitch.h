#pragma once

#include "client/core/Refreshed.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TutorialStepChangedDataSet.h"
#include "game/model/Events.h"

namespace client {

/// Lets a part of a screen look different during some steps of tutorials, or during all of them.
class TutorialEnabledSwitch final
    : public Refreshed<game::model::TutorialStoppedEventData, framework::TutorialStepChangedDataSet> {
public:
    static void Describe(engine::Descriptor<TutorialEnabledSwitch>& d);

    void Refresh() override;

private:
    engine::Ref<framework::MultiSwitch> _switch;
    /// Only steps before the first bound and after the second one count. A negative bound is none.
    int _tutorialStepMin = -1;
    int _tutorialStepMax = -1;
};

}  // namespace client
