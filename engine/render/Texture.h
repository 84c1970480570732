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
    virtual void Update(int x, int y, Pixels pixels) = 0;

protected:
    Texture(std::string name, int width, int height)
        : _name(std::move(name)), _width(width), _height(height) {}

private:
    std::string _name;
    int _width;
    int _height;
};

using TexturePtr = std::shared_ptr<Texture>;

/// A part of a texture, by its upper-left and its lower-right corner.
struct TextureRegion {
    TexturePtr texture;
    Vec2 uvMin{0, 0};
    Vec2 uvMax{1, 1};
};

/// What a sprite shows. Its pixels need not be on the graphics device before somebody draws them.
class Picture {
public:
    virtual ~Picture() = default;

    /// Where the pixels are; brings them there if need be. They stay for as long as somebody holds the
    /// texture. Main thread only.
    virtual TextureRegion Region() = 0;
};

using PicturePtr = std::shared_ptr<Picture>;

/// A picture with what is needed to draw it at its natural size or stretched. Immutable and shared.
struct Sprite {
    std::string name;
    PicturePtr picture;
    /// Natural size, and the frame that keeps its shape when the picture is stretched, in scene units.
    Vec2 size;
    Border border;
    Vec2 pivot{0.5f, 0.5f};

    /// Without a texture when there is no picture.
    TextureRegion Region() const { return picture ? picture->Region() : TextureRegion(); }
};

using SpritePtr = std::shared_ptr<const Sprite>;

/// A picture that is on the graphics device already.
PicturePtr MakePicture(TextureRegion region);
/// A sprite over a whole texture.
SpritePtr MakeSprite(TexturePtr texture, float pixelsPerUnit = 1);

}  // namespace engine
