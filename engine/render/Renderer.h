#pragma once

#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Texture.h"

namespace engine {

/// One corner of a triangle: a screen point in pixels from the upper-left corner, a colour and a texture
/// coordinate. Laid out as the graphics library wants it, so that nothing is converted while drawing.
struct Vertex {
    Vec2 position;
    Color32 color;
    Vec2 uv;

    constexpr bool operator==(const Vertex&) const = default;
};

/// A whole-pixel part of the target, from its upper-left corner.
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
    /// A small picture of the program for desktops. None is needed elsewhere.
    std::filesystem::path icon;
    /// Draws into memory, through the same path, without a window.
    bool headless = false;
    bool vsync = true;
};

/// Draws textured triangles. All calls belong to the main thread.
class Renderer {
public:
    virtual ~Renderer() = default;

    /// The size of the current target in pixels.
    virtual Vec2 Size() const = 0;
    /// What the graphics device calls itself.
    virtual std::string DeviceName() const = 0;

    /// Both throw std::runtime_error when the device refuses, as it does for sides it finds too long.
    virtual TexturePtr CreateTexture(const Pixels& pixels, std::string name) = 0;
    virtual TexturePtr CreateTarget(int width, int height, std::string name) = 0;

    /// Sends the following drawing into a texture made by CreateTarget, or back to the screen for none. Lifts
    /// the clip.
    virtual void SetTarget(const TexturePtr& target) = 0;
    virtual void Clear(Color color) = 0;
    /// Nothing outside is drawn until the next call; null lifts the limit.
    virtual void SetClip(const PixelRect* clip) = 0;
    /// Without a texture the triangles have their plain vertex colours.
    virtual void Draw(const Texture* texture, std::span<const Vertex> vertices,
                      std::span<const int> indices) = 0;
    /// Leaves of the current target only what lies under the opaque parts of a shape stretched over all of
    /// it, or only what doesn't.
    virtual void Cut(const Texture& shape, bool keepOutside) = 0;
    virtual void Present() = 0;
    /// What has been drawn into the current target.
    virtual Pixels Read() = 0;
};

}  // namespace engine
