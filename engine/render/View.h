#pragma once

#include <optional>

#include "engine/core/Math.h"

namespace engine {

class Transform;

/// How the scene is laid onto the screen. Screen points are pixels from the lower-left corner.
struct View {
    /// Leads from the scene to the screen.
    Matrix toScreen;

    /// The view of all user interfaces: the scene's origin is the middle of the screen. A unit is as large as
    /// lets 640 x 1136 of them fit.
    static View Main();
    /// The same for a picture of another size.
    static View Fitted(Vec2 pixels);

    Vec2 ToScreen(Vec3 scenePoint) const { return toScreen.Point(scenePoint.XY()); }
    Vec2 ToScene(Vec2 screenPoint) const { return toScreen.Inverse().Point(screenPoint); }
    /// In the space of an object's rectangle; nothing when the object is squeezed flat.
    std::optional<Vec2> ToLocal(const Transform& object, Vec2 screenPoint) const;
    /// Whether the point lies in the object's rectangle.
    bool Contains(const Transform& object, Vec2 screenPoint) const;
};

}  // namespace engine
