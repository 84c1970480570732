#pragma once

#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Texture.h"

namespace engine {

/// A corner of a triangle: its position in pixels from the target's upper-left corner, a colour and a texture
/// coordinate. The graphics library can read this memory layout directly.
struct Vertex {
    Vec2 position;
    Color32 color;
    Vec2 uv;

    constexpr bool operator==(const Vertex&) const = default;
};

/// A rectangle of whole pixels, with y pointing down. It is measured from the upper-left corner of the target
/// or, for the position of a window, of the desktop.
struct PixelRect {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;

    constexpr bool operator==(const PixelRect&) const = default;
};

struct DisplayConfig {
    std::string title;
    int width = 1080;
    int height = 2340;
    /// The program's icon on desktops. Other systems don't need it.
    std::filesystem::path icon;
    /// Whether to draw into memory instead of a window.
    bool headless = false;
    bool vsync = true;
};

/// Draws textured triangles. Main thread only.
class Renderer {
public:
    virtual ~Renderer() = default;

    /// The size of the current target in pixels.
    virtual Vec2 Size() const = 0;
    /// The name of the graphics device or, if the driver doesn't report it, the name of the driver.
    virtual std::string DeviceName() const = 0;

    /// CreateTexture and CreateTarget throw std::runtime_error if the device refuses, for example because a
    /// side is too long.
    virtual TexturePtr CreateTexture(const Pixels& pixels, std::string name) = 0;
    virtual TexturePtr CreateTarget(int width, int height, std::string name) = 0;

    /// Makes the following calls draw into a texture that CreateTarget has made, or into the screen if
    /// `target` is null. Also removes the clip.
    virtual void SetTarget(const TexturePtr& target) = 0;
    virtual void Clear(Color color) = 0;
    /// Limits drawing, but not `Clear`, to this rectangle until the next call of `SetClip` or `SetTarget`.
    /// Null removes the limit.
    virtual void SetClip(const PixelRect* clip) = 0;
    /// Without a texture, the triangles are filled with their vertex colours.
    virtual void Draw(const Texture* texture, std::span<const Vertex> vertices,
                      std::span<const int> indices) = 0;
    /// Stretches `shape` over the current target and erases everything that isn't under its opaque parts or,
    /// with `keepOutside`, everything that is.
    virtual void ApplyMask(const Texture& shape, bool keepOutside) = 0;
    virtual void Present() = 0;
    /// Returns the content of the current target. A window's content is lost when `Present` shows it.
    virtual Pixels Read() = 0;
};

}  // namespace engine
