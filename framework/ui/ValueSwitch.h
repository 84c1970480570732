#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "framework/ui/BasicMultiSwitch.h"

namespace framework {

/// The name of a field, for use as a template argument.
template <std::size_t SIZE>
struct FieldName {
    constexpr FieldName(const char (&name)[SIZE]) { std::copy_n(name, SIZE, text); }
    char text[SIZE];
};

/// A switch with a value for each state. It calls APPLY on its target with the value of the current state. A
/// state without a value leaves the target unchanged.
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
