/*
 * Stores the sizes that a node asks for and exposes each axis as a property, through accessors
 * generated from a member pointer and an axis.
 */
#include "engine/canvas/LayoutElement.h"

namespace engine {

template <Vec2 LayoutElement::*SIZE, int AXIS>
float LayoutElement::GetPart() const {
    return (this->*SIZE)[AXIS];
}

template <Vec2 LayoutElement::*SIZE, int AXIS>
void LayoutElement::SetPart(float value) {
    // Works on a copy, so that Set can compare it with the old value and mark the layout only if
    // it differs.
    Vec2 size = this->*SIZE;
    size[AXIS] = value;
    Set(this->*SIZE, size);
}

void LayoutElement::SetPreferredSize(int axis, float size) {
    Vec2 preferred = _preferred;
    preferred[axis] = size;
    SetPreferred(preferred);
}

void LayoutElement::Describe(Descriptor<LayoutElement>& d) {
    using E = LayoutElement;
    d.Property("width", &E::GetPart<&E::_preferred, 0>, &E::SetPart<&E::_preferred, 0>);
    // Axis 1 of the same vector that "width" uses, so setting one leaves the other unchanged.
    d.Property("height", &E::GetPart<&E::_preferred, 1>, &E::SetPart<&E::_preferred, 1>);
    d.Property("minWidth", &E::GetPart<&E::_min, 0>, &E::SetPart<&E::_min, 0>);
    d.Property("minHeight", &E::GetPart<&E::_min, 1>, &E::SetPart<&E::_min, 1>);
    d.Property("flexWidth", &E::GetPart<&E::_flexible, 0>, &E::SetPart<&E::_flexible, 0>);
    d.Property("flexHeight", &E::GetPart<&E::_flexible, 1>, &E::SetPart<&E::_flexible, 1>);
    d.Property("ignore", &E::IgnoresLayout, &E::SetIgnored);
    d.Field("priority", &E::_priority);
}

}  // namespace engine
