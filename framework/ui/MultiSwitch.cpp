/*
 * Makes a switch's state settable by name, with a bool or an int, and lets it be stepped for
 * debugging.
 */
#include "framework/ui/MultiSwitch.h"

#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {

void MultiSwitch::Describe(engine::Descriptor<MultiSwitch>& d) {
    d.Method<&MultiSwitch::Switch>("SetState");
    d.Method<&MultiSwitch::Show>("SetState");
    d.Methods<&MultiSwitch::DEBUG_IncrementState, &MultiSwitch::DEBUG_DecrementState>();
}

void MultiSwitch::Step(int difference) {
    // The sum isn't limited here: a step back from 0 gives -1, and a step forward from -1 gives 0.
    const int state = State() + difference;
    if (Logger* const log = Services::Log()) log->Info(SafeFormat("Setting state to: {0}", state), &Owner());
    SetState(state);
}

}  // namespace framework

template class engine::FieldOf<engine::Ref<framework::MultiSwitch>>;
template class engine::detail::MemberField<engine::Ref<framework::MultiSwitch>>;
