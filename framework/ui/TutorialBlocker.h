#pragma once

#include "framework/ui/MultiSwitch.h"

namespace framework {

/// Keeps all taps from the screen below while a tutorial wants that.
class TutorialBlocker : public engine::Component {
public:
    static void Describe(engine::Descriptor<TutorialBlocker>& d);

    void ChangeActive(bool active) { _switch->SetState(active); }

private:
    engine::Ref<MultiSwitch> _switch;
};

}  // namespace framework
