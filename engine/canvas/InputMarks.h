#pragma once

#include <vector>

#include "engine/canvas/Graphic.h"

namespace engine {

/// The caret and the selection of an input field, as plain areas in the node's own space.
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
