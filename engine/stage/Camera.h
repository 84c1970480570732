#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "engine/render/Texture.h"
#include "engine/render/View.h"

namespace engine {

/// Draws the world, which is everything outside of canvases, as seen from its node: onto the screen behind
/// all canvases, or into a texture. Its calls work while it is switched off, too.
class Camera : public Component {
public:
    static void Describe(Descriptor<Camera>& d);

    /// Half the height that it sees, in the scene's units. At 0 the scene is as large as user interfaces are.
    float OrthographicSize() const { return _orthographicSize; }
    void SetOrthographicSize(float size) { _orthographicSize = size; }
    /// What it fills its target with before it draws; none leaves what is there.
    const std::optional<Color>& ClearColor() const { return _clearColor; }
    void SetClearColor(const std::optional<Color>& color) { _clearColor = color; }
    /// The world groups' layers that it draws; only "Default" unless something else is said.
    const std::vector<std::string>& Layers() const { return _layers; }
    void SetLayers(const std::vector<std::string>& layers) { _layers = layers; }
    /// Higher ones draw later.
    int Depth() const { return _depth; }
    void SetDepth(int depth) { _depth = depth; }
    /// A texture made by Renderer::CreateTarget, or none for the screen.
    const TexturePtr& Target() const { return _target; }
    void SetTarget(TexturePtr target) { _target = std::move(target); }

    /// Draws now, besides what each frame draws.
    void Render();

    /// Its target's size in pixels.
    Vec2 PixelSize() const;
    /// How the scene lies on its target. Converts points both ways.
    View GetView() const;
    /// The scene's point below a point of the target, on the plane of a rectangle. Nothing when the rectangle
    /// is squeezed flat and so has no plane.
    std::optional<Vec3> PointOnPlane(const Transform& rectangle, Vec2 screenPoint) const;
    /// Whether a box of the scene reaches into its picture.
    bool Sees(const Rect& sceneBox) const;

private:
    float _orthographicSize = 0;
    std::optional<Color> _clearColor;
    std::vector<std::string> _layers{"Default"};
    int _depth = 0;
    TexturePtr _target;
};

}  // namespace engine
