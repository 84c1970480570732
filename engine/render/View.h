#pragma once

#include <optional>

#include "engine/core/Math.h"

namespace engine {

class Transform;

/// The mapping from the scene to the screen or, for a camera that draws into a texture, to this texture.
/// Screen points are in pixels from the lower-left corner.
struct View {
    Matrix toScreen;

    /// Returns the view that all user interfaces use. The scene's origin is the middle of the screen, and
    /// units are as large as possible while 640 x 1136 of them still fit.
    static View Main();
    /// Returns the view that `Main` would return for a screen of this size.
    static View Fitted(Vec2 pixels);

    Vec2 ToScreen(Vec3 scenePoint) const { return toScreen.Point(scenePoint.XY()); }
    Vec2 ToScene(Vec2 screenPoint) const { return toScreen.Inverse().Point(screenPoint); }
    /// Converts a screen point to the object's local coordinates. Nothing if the object is scaled to zero.
    std::optional<Vec2> ToLocal(const Transform& object, Vec2 screenPoint) const;
    /// Whether the point lies in the object's rectangle.
    bool Contains(const Transform& object, Vec2 screenPoint) const;
};

}  // namespace engine
