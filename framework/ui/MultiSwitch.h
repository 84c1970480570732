#pragma once

#include <type_traits>

#include "engine/data/Descriptor.h"

namespace framework {

/// Whether a switch may animate the change to its new state.
enum class MultiSwitchAnimationMode { Default = 0, ForceInstant = 1 };

/// Shows one of several states of a part of the screen. Code only sets the state. Templates define how each
/// state looks, mostly with the switches in MultiSwitches.h.
class MultiSwitch : public engine::Component {
public:
    using Mode = MultiSwitchAnimationMode;

    static void Describe(engine::Descriptor<MultiSwitch>& d);

    /// -1 until a state has been set.
    virtual int State() const = 0;
    /// A bool is converted to state 0 or 1.
    virtual void SetState(int value, Mode animationMode = Mode::Default) = 0;
    template <class E>
    requires std::is_enum_v<E>
    void SetState(E value, Mode animationMode = Mode::Default) {
        SetState(static_cast<int>(value), animationMode);
    }

    /// Shows the next or the previous state, for trying out templates.
    void DEBUG_IncrementState() { Step(1); }
    void DEBUG_DecrementState() { Step(-1); }

private:
    void Show(int value) { SetState(value); }
    void Switch(bool value) { SetState(value); }
    void Step(int difference);
};

}  // namespace framework

// Many screens have fields of this type, so the code for them is compiled only once, in MultiSwitch.cpp.
extern template class engine::FieldOf<engine::Ref<framework::MultiSwitch>>;
extern template class engine::detail::MemberField<engine::Ref<framework::MultiSwitch>>;
