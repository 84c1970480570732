/*
 * Maps between the scene and a camera's target, which is a texture or the screen. The view is
 * built anew at each call from the node's position and rotation and the target's size, and both
 * the point conversion and the visibility test rest on it. Drawing is left to the world stage.
 */
#include "engine/stage/Camera.h"

#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "engine/render/Display.h"
#include "engine/stage/WorldStage.h"

namespace engine {

void Camera::Describe(Descriptor<Camera>& d) {
    d.Property("orthographicSize", &Camera::OrthographicSize, &Camera::SetOrthographicSize);
    d.Property("clearColor", &Camera::ClearColor, &Camera::SetClearColor);
    d.Property("layers", &Camera::Layers, &Camera::SetLayers);
    d.Property("depth", &Camera::Depth, &Camera::SetDepth);
    d.Methods<&Camera::Render>();
}

void Camera::Render() {
    GetEngine().Get<WorldStage>().Draw(*this);
}

Vec2 Camera::PixelSize() const {
    if (_target) return {static_cast<float>(_target->Width()), static_cast<float>(_target->Height())};
    return GetEngine().Get<Display>().ScreenSize();
}

View Camera::GetView() const {
    const Vec2 pixels = PixelSize();
    // Pixels per scene unit: a target 1000 pixels high with an orthographic size of 5 gives 1000 /
    // 10 = 100.
    const float scale =
        _orthographicSize > 0 ? pixels.y / (2 * _orthographicSize) : View::Fitted(pixels).toScreen.x.x;
    const Vec2 right = DirectionAt(-Owner().WorldRotation()) * scale;
    const Matrix turned{right, {-right.y, right.x}, {}};
    const Vec2 place = Owner().WorldPosition().XY();
    // The offset cancels the node's own position, so that the node appears in the middle of the
    // target.
    return {{turned.x, turned.y, pixels * 0.5f - turned.Direction(place)}};
}

std::optional<Vec3> Camera::PointOnPlane(const Transform& rectangle, Vec2 screenPoint) const {
    if (!GetView().ToLocal(rectangle, screenPoint)) return {};
    return Vec3(GetView().ToScene(screenPoint), rectangle.WorldPosition().z);
}

bool Camera::Sees(const Rect& sceneBox) const {
    const Matrix toScreen = GetView().toScreen;
    const Vec2 half = sceneBox.size * 0.5f;
    // Half the size of the turned box's bounds on the target. At 45 degrees and scale 1, a box of
    // 2 x 2 units reaches 0.71 + 0.71 = 1.41 pixels each way.
    const Vec2 reach{std::abs(toScreen.x.x) * half.x + std::abs(toScreen.y.x) * half.y,
                     std::abs(toScreen.x.y) * half.x + std::abs(toScreen.y.y) * half.y};
    const Vec2 center = toScreen.Point(sceneBox.Center());
    return Rect::FromMinMax(center - reach, center + reach).Overlaps({{}, PixelSize()});
}

}  // namespace engine
