#pragma once

#include <memory>
#include <string>

#include "engine/core/Math.h"
#include "engine/render/Pixels.h"

namespace engine {

class Renderer;

/// A picture on the graphics device. The renderer creates it, and all code that draws it shares it. Its size
/// never changes.
class Texture {
public:
    virtual ~Texture() = default;

    int Width() const { return _width; }
    int Height() const { return _height; }
    const std::string& Name() const { return _name; }

    /// Replaces the pixels of a rectangle whose top-left corner is (x, y). Main thread only.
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

/// A rectangular part of a texture, from its upper-left to its lower-right corner in texture coordinates.
struct TextureRegion {
    TexturePtr texture;
    Vec2 uvMin{0, 0};
    Vec2 uvMax{1, 1};
};

/// The picture that a sprite shows. Its pixels aren't necessarily on the graphics device before it is first
/// drawn.
class Picture {
public:
    virtual ~Picture() = default;

    /// Returns the part of a texture that contains the pixels, and sends them to the graphics device first if
    /// necessary. They stay there as long as the returned texture is held. Main thread only.
    virtual TextureRegion Region() = 0;
};

using PicturePtr = std::shared_ptr<Picture>;

/// A picture with the sizes that are needed to draw it, at its natural size or stretched. Immutable and
/// shared.
struct Sprite {
    std::string name;
    PicturePtr picture;
    /// The natural size in scene units. `border` is the frame, also in scene units, that keeps its thickness
    /// when the picture is enlarged as a sliced image.
    Vec2 size;
    Border border;
    Vec2 pivot{0.5f, 0.5f};
    /// The same sprite with half the width and height, if there is one. Images use it in places that are much
    /// smaller than the picture, where drawing the whole picture would skip pixels and look jagged.
    std::shared_ptr<const Sprite> half;

    /// Returns a region without a texture if there is no picture.
    TextureRegion Region() const { return picture ? picture->Region() : TextureRegion(); }
};

using SpritePtr = std::shared_ptr<const Sprite>;

/// Makes a picture from pixels that are already on the graphics device.
PicturePtr MakePicture(TextureRegion region);
/// Makes a sprite that shows a whole texture.
SpritePtr MakeSprite(TexturePtr texture, float pixelsPerUnit = 1);

}  // namespace engine
