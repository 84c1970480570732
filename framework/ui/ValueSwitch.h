#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "framework/ui/BasicMultiSwitch.h"

namespace framework {

/// The name of a field as a template's argument.
template <std::size_t SIZE>
struct FieldName {
    constexpr FieldName(const char (&name)[SIZE]) { std::copy_n(name, SIZE, text); }
    char text[SIZE];
};

/// Has a value for each state and calls APPLY on its one target with that of the present state. A state
/// without a value leaves the target as it is.
template <class T, FieldName TARGET, class TValue, FieldName VALUES, auto APPLY>
class ValueSwitch : public BasicMultiSwitch {
public:
    template <class TSwitch>
    static void Describe(engine::Descriptor<TSwitch>& d) {
        d.template Base<BasicMultiSwitch>();
        d.Field(TARGET.text, &ValueSwitch::_target);
        d.Field(VALUES.text, &ValueSwitch::_values);
    }

private:
    void SetStateInternal(int oldValue, int newValue, Mode /*animationMode*/) override {
        if (oldValue == newValue || newValue < 0 || newValue >= static_cast<int>(_values.size())) return;
        if (_target) std::invoke(APPLY, *_target, _values[static_cast<std::size_t>(newValue)]);
    }

    engine::Ref<T> _target;
    std::vector<TValue> _values;
};

}  // namespace framework
