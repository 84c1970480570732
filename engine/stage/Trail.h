#pragma once

#include <vector>

#include "engine/data/Gradient.h"
#include "engine/stage/WorldGraphic.h"

namespace engine {

/// A band that a moving node leaves behind. It gets thinner towards its end.
class Trail : public WorldGraphic {
public:
    static void Describe(Descriptor<Trail>& d);

    /// The colours from the node to the end of the trail.
    const Gradient& Colors() const { return _colors; }
    void SetColors(const Gradient& colors);

    /// Removes the current trail. Call this after the node has jumped, so that no band connects the two
    /// positions.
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
    /// In scene coordinates, the latest last.
    std::vector<Point> _points;
};

}  // namespace engine
