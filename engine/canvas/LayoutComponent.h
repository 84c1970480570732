#pragma once

#include "engine/canvas/Layout.h"
#include "engine/core/Component.h"

namespace engine {

/// A controller that is applied again when something that it reads has changed.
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
