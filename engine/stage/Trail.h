#pragma once

#include <vector>

#include "engine/data/Gradient.h"
#include "engine/stage/WorldGraphic.h"

namespace engine {

/// A band that its node leaves behind while it moves, and that grows thin towards its end.
class Trail : public WorldGraphic {
public:
    static void Describe(Descriptor<Trail>& d);

    /// From the node to the end.
    const Gradient& Colors() const { return _colors; }
    void SetColors(const Gradient& colors);

    /// Begins anew, after the node has jumped.
    void Clear();

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;

private:
    struct Point {
        Vec2 place;
        float age = 0;
    };

    void OnDisable() override { Clear(); }
    void LateUpdate() override;

    Gradient _colors;
    float _width = 10;
    float _seconds = 0.3f;
    /// In the scene, the latest last.
    std::vector<Point> _points;
};

}  // namespace engine
