#pragma once

#include <type_traits>

#include "engine/data/Descriptor.h"

namespace framework {

/// Whether a switch may take its time.
enum class MultiSwitchAnimationMode { Default = 0, ForceInstant = 1 };

/// Shows one of several states of a piece of the screen. Screens say which state; what it looks like is set
/// up in their templates, by one of the switches in MultiSwitches.h.
class MultiSwitch : public engine::Component {
public:
    using Mode = MultiSwitchAnimationMode;

    static void Describe(engine::Descriptor<MultiSwitch>& d);

    /// -1 while nothing has been shown yet.
    virtual int State() const = 0;
    /// A bool means state 0 or 1.
    virtual void SetState(int value, Mode animationMode = Mode::Default) = 0;
    template <class E>
    requires std::is_enum_v<E>
    void SetState(E value, Mode animationMode = Mode::Default) {
        SetState(static_cast<int>(value), animationMode);
    }

    /// To try out templates: shows the next or the previous state.
    void DEBUG_IncrementState() { Step(1); }
    void DEBUG_DecrementState() { Step(-1); }

private:
    void Show(int value) { SetState(value); }
    void Switch(bool value) { SetState(value); }
    void Step(int difference);
};

}  // namespace framework

// Most screens have such fields: one source compiles them for all.
extern template class engine::FieldOf<engine::Ref<framework::MultiSwitch>>;
extern template class engine::detail::MemberField<engine::Ref<framework::MultiSwitch>>;
