/*
 * Records where the node has been and draws a band through these places. LateUpdate ages the
 * points, drops the old ones and adds the current place, then Build passes them to AddRibbon,
 * newest first. As the points are in scene coordinates, the band stays behind when the node moves.
 */
#include "engine/stage/Trail.h"

#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "engine/stage/Ribbon.h"

namespace engine {

void Trail::Describe(Descriptor<Trail>& d) {
    d.Base<WorldGraphic>();
    d.Property("colors", &Trail::Colors, &Trail::SetColors);
    d.Field("width", &Trail::_width);
    d.Field("seconds", &Trail::_seconds);
    d.Methods<&Trail::Clear>();
}

void Trail::SetColors(const Gradient& colors) {
    if (_colors == colors) return;
    _colors = colors;
    SetDirty();
}

void Trail::Clear() {
    _points.clear();
    SetDirty();
}

void Trail::LateUpdate() {
    const float seconds = GetEngine().GetClock().Delta();
    if (seconds <= 0) return;
    // Must be checked before points are erased: when the last piece of the band expires, one more
    // redraw has to remove it.
    const bool hadBand = _points.size() > 1;
    for (Point& point : _points) point.age += seconds;
    std::erase_if(_points, [this](const Point& point) { return point.age > _seconds; });
    const Vec2 place = Owner().WorldPosition().XY();
    if (_points.empty() || _points.back().place != place) {
        _points.push_back({place});
    } else {
        // A resting node renews its latest point instead of adding duplicates, so the band shrinks
        // towards it.
        _points.back().age = 0;
        if (!hadBand) return;
    }
    SetDirty();
}

void Trail::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    const Matrix toWorld = Owner().ToWorld();
    if (toWorld.Determinant() == 0 || _seconds <= 0) return;
    // `toPixels` starts from the node's coordinates, so the node's own transform is undone first.
    const Matrix sceneToPixels = toPixels * toWorld.Inverse();
    // Uses the geometric mean of both scales: 2 and 8 widen the band by 4.
    const float width = _width * std::sqrt(std::abs(toPixels.Determinant()));
    std::vector<RibbonPoint> points;
    for (auto point = _points.rbegin(); point != _points.rend(); ++point) {
        // With `_seconds` at 0.3, a point of age 0.15 has half the width and the colour from the
        // middle of the gradient.
        const float share = point->age / _seconds;
        points.push_back(
            {sceneToPixels.Point(point->place), width * (1 - share), Color32(_colors.At(share) * tint)});
    }
    AddRibbon(mesh, points);
}

}  // namespace engine
