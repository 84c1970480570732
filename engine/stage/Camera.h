#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "engine/render/Texture.h"
#include "engine/render/View.h"

namespace engine {

/// Draws the world as seen from its node, onto the screen behind all canvases or into a texture. The world is
/// everything outside of canvases or below a `WorldRoot`. The camera's functions also work while it is
/// disabled.
class Camera : public Component {
public:
    static void Describe(Descriptor<Camera>& d);

    /// Half of the visible height, in scene units. At 0, the scale is that of a user interface on the
    /// camera's target: 640 x 1136 units just fit.
    float OrthographicSize() const { return _orthographicSize; }
    void SetOrthographicSize(float size) { _orthographicSize = size; }
    /// The colour that fills the target before the camera draws. Without one, the target keeps its previous
    /// content.
    const std::optional<Color>& ClearColor() const { return _clearColor; }
    void SetClearColor(const std::optional<Color>& color) { _clearColor = color; }
    /// The layers that the camera draws (see `WorldGroup::Layer`). By default, only "Default".
    const std::vector<std::string>& Layers() const { return _layers; }
    void SetLayers(const std::vector<std::string>& layers) { _layers = layers; }
    /// Cameras with a higher depth draw later, but those that draw into textures always come before those for
    /// the screen.
    int Depth() const { return _depth; }
    void SetDepth(int depth) { _depth = depth; }
    /// A texture created by Renderer::CreateTarget, or null for the screen.
    const TexturePtr& Target() const { return _target; }
    void SetTarget(TexturePtr target) { _target = std::move(target); }

    /// Draws immediately. An enabled camera also draws in each frame.
    void Render();

    /// The size of the camera's target in pixels.
    Vec2 PixelSize() const;
    /// Returns the view, which converts points between the scene and the target.
    View GetView() const;
    /// Converts a point on the target to a scene point on the plane of `rectangle`. Nothing if the rectangle
    /// is scaled to zero and so has no plane.
    std::optional<Vec3> PointOnPlane(const Transform& rectangle, Vec2 screenPoint) const;
    /// Whether a box in the scene is at least partly visible to the camera.
    bool Sees(const Rect& sceneBox) const;

private:
    float _orthographicSize = 0;
    std::optional<Color> _clearColor;
    std::vector<std::string> _layers{"Default"};
    int _depth = 0;
    TexturePtr _target;
};

}  // namespace engine
