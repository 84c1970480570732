#pragma once

#include <memory>
#include <string>

#include "engine/core/Math.h"
#include "engine/render/Pixels.h"

namespace engine {

class Renderer;

/// A picture on the graphics device. Made by the renderer, shared by those who draw it; its size never
/// changes.
class Texture {
public:
    virtual ~Texture() = default;

    int Width() const { return _width; }
    int Height() const { return _height; }
    const std::string& Name() const { return _name; }

    /// Replaces a part, the top-left corner at (x, y). Main thread only.
    virtual void Update(int x, int y, const Pixels& pixels) = 0;

protected:
    Texture(std::string name, int width, int height)
        : _name(std::move(name)), _width(width), _height(height) {}

private:
    std::string _name;
    int _width;
    int _height;
};

using TexturePtr = std::shared_ptr<Texture>;

/// A piece of a texture with what is needed to draw it at its natural size or stretched. Immutable and
/// shared.
struct Sprite {
    std::string name;
    TexturePtr texture;
    /// Texture coordinates of the upper-left and the lower-right corner.
    Vec2 uvMin{0, 0};
    Vec2 uvMax{1, 1};
    /// Natural size, and the frame that keeps its shape when the picture is stretched, in scene units.
    Vec2 size;
    Border border;
    Vec2 pivot{0.5f, 0.5f};
};

using SpritePtr = std::shared_ptr<const Sprite>;

/// A sprite over a whole texture.
SpritePtr MakeSprite(TexturePtr texture, float pixelsPerUnit = 1);

}  // namespace engine
