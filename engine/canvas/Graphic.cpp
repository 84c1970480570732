#include "engine/canvas/Graphic.h"

namespace engine {

void Graphic::Describe(Descriptor<Graphic>& d) {
    d.Property("color", &Graphic::GetColor, &Graphic::SetColor);
    d.Property("isTapTarget", &Graphic::IsTapTarget, &Graphic::SetTapTarget);
}

void Graphic::SetColor(const Color& color) {
    if (_color == color) return;
    _color = color;
    SetDirty();
}

void Graphic::SetTint(const Color& tint) {
    if (_tint == tint) return;
    _tint = tint;
    SetDirty();
}

void Graphic::SetDirty() {
    _isDirty = true;
    LooksChanged();
}

}  // namespace engine
