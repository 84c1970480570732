/*
 * Keeps a list of coloured rectangles and turns each into one quad with no texture, marking itself
 * dirty only when the list differs.
 */
#include "engine/canvas/InputMarks.h"

#include "engine/canvas/PixelGrid.h"

namespace engine {

void InputMarks::SetMarks(std::vector<Mark> marks) {
    if (_marks == marks) return;
    _marks = std::move(marks);
    SetDirty();
}

void InputMarks::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    const PixelGrid grid(toPixels);
    mesh.Use(nullptr);
    for (const Mark& mark : _marks) grid.AddQuad(mesh, mark.rect, {}, {}, Color32(mark.color * tint));
}

}  // namespace engine
