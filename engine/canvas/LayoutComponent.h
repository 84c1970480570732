#pragma once

#include "engine/canvas/Layout.h"
#include "engine/core/Component.h"

namespace engine {

/// A layout controller that is applied again when one of its settings has changed.
class LayoutComponent : public Component, public ILayoutController {
protected:
    void OnEnable() override;

    template <class T>
    void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        layout::MarkDirty(Owner());
    }
};

}  // namespace engine
