#pragma once

#include <vector>

#include "framework/ui/BasicMultiSwitch.h"

namespace framework {

/// A switch with a list of objects, one for each state. In a state without an object, none is selected.
template <class T>
class MultiSwitchWithArray : public BasicMultiSwitch {
public:
    template <class TSwitch>
    static void Describe(engine::Descriptor<TSwitch>& d) {
        d.template Base<BasicMultiSwitch>();
        d.Field("_objects", &MultiSwitchWithArray::_objects);
    }

protected:
    virtual void SetObject(const T& object, bool isSelected, Mode animationMode) = 0;

    /// Selects the new object last, so that two are never shown at once.
    void SetStateInternal(int oldValue, int newValue, Mode animationMode) override {
        if (oldValue == newValue) return;
        for (std::size_t i = 0; i < _objects.size(); ++i)
            if (static_cast<int>(i) != newValue) SetPresent(_objects[i], false, animationMode);
        if (newValue >= 0 && newValue < static_cast<int>(_objects.size()))
            SetPresent(_objects[static_cast<std::size_t>(newValue)], true, animationMode);
    }

private:
    void SetPresent(const T& object, bool isSelected, Mode animationMode) {
        if (!engine::IsMissingValue(object)) SetObject(object, isSelected, animationMode);
    }

    std::vector<T> _objects;
};

}  // namespace framework
