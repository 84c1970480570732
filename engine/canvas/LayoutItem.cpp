/*
 * Answers questions about one node's size from its enabled components. The constructor collects
 * the elements, which report sizes, and the controllers that control themselves. The size methods
 * ask the elements through Strongest, while OwnSize runs those controllers before it reads the
 * node. The pointers are raw, so an item must not outlive the components.
 */
#include "engine/canvas/LayoutItem.h"

#include "engine/core/Node.h"

namespace engine {

LayoutItem::LayoutItem(Node& node) : _node(&node) {
    for (const auto& component : node.Components()) {
        if (!component->IsEnabled() || component->IsDestroyed()) continue;
        if (auto* element = dynamic_cast<ILayoutElement*>(component.get())) _elements.push_back(element);
        auto* controller = dynamic_cast<ILayoutController*>(component.get());
        if (controller && controller->ControlsItself()) _fitters.push_back(controller);
    }
}

bool LayoutItem::IgnoresLayout() const {
    return std::ranges::any_of(_elements, &ILayoutElement::IgnoresLayout);
}

float LayoutItem::MinSize(int axis) const {
    return Strongest(axis, &ILayoutElement::MinSize);
}

float LayoutItem::PreferredSize(int axis) const {
    const float preferred = Strongest(axis, &ILayoutElement::PreferredSize);
    return std::max(preferred, MinSize(axis));
}

float LayoutItem::FlexibleSize(int axis) const {
    return Strongest(axis, &ILayoutElement::FlexibleSize);
}

float LayoutItem::OwnSize(int axis) const {
    for (ILayoutController* fitter : _fitters) fitter->ApplyLayout(axis);
    return _node->Size()[axis];
}

float LayoutItem::Strongest(int axis, float (ILayoutElement::*getSize)(int)) const {
    float strongest = -1;
    int priority = 0;
    for (ILayoutElement* element : _elements) {
        const int itsPriority = element->LayoutPriority();
        // Checked only once a size is found, so that the initial 0 doesn't shut out negative
        // priorities. Sizes 50, 80 and 60 with priorities 1, 0 and 1 give 60.
        if (strongest >= 0 && itsPriority < priority) continue;
        const float size = (element->*getSize)(axis);
        // Leaves the priority alone, so a lower one can still answer.
        if (size < 0) continue;
        strongest = itsPriority == priority ? std::max(strongest, size) : size;
        priority = itsPriority;
    }
    return strongest;
}

}  // namespace engine
