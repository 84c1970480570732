#pragma once

#include <vector>

#include "engine/canvas/Graphic.h"

namespace engine {

/// Draws the caret, the selection and the underline of unfinished text in an input field, as plain rectangles
/// in the node's coordinates.
class InputMarks : public Graphic {
public:
    struct Mark {
        Rect rect;
        Color color;

        bool operator==(const Mark&) const = default;
    };

    InputMarks() { SetTapTarget(false); }

    void SetMarks(std::vector<Mark> marks);

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;

private:
    std::vector<Mark> _marks;
};

}  // namespace engine
