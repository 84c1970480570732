#pragma once

#include <functional>

#include "framework/ui/MultiSwitchWithArray.h"

namespace framework {

/// A switch with an object for each state. It calls SELECT on all of them, with true for the one of the
/// current state.
template <class T, auto SELECT>
class ObjectsSwitch : public MultiSwitchWithArray<engine::Ref<T>> {
    void SetObject(const engine::Ref<T>& object, bool isSelected, MultiSwitch::Mode) override {
        std::invoke(SELECT, *object, isSelected);
    }
};

}  // namespace framework
