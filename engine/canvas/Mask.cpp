/*
 * Stores whether the mask's shape is drawn, reports real changes through NoteOrderChange, and
 * releases the layers when the mask is disabled.
 */
#include "engine/canvas/Mask.h"

#include "engine/canvas/MaskLayer.h"

namespace engine {

void Mask::Describe(Descriptor<Mask>& d) {
    d.Property("showsShape", &Mask::ShowsShape, &Mask::SetShowsShape);
}

Mask::Mask() = default;
Mask::~Mask() = default;

void Mask::SetShowsShape(bool shows) {
    if (_showsShape == shows) return;
    _showsShape = shows;
    NoteOrderChange();
}

void Mask::OnDisable() {
    _layers.clear();
}

}  // namespace engine
