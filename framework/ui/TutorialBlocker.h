#pragma once

#include "framework/ui/MultiSwitch.h"

namespace framework {

/// Blocks all taps on the screen below while a tutorial requires it.
class TutorialBlocker : public engine::Component {
public:
    static void Describe(engine::Descriptor<TutorialBlocker>& d);

    void ChangeActive(bool active) { _switch->SetState(active); }

private:
    engine::Ref<MultiSwitch> _switch;
};

}  // namespace framework
