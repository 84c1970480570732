#include "engine/render/Texture.h"

namespace engine {
namespace {

class DrawnPicture : public Picture {
public:
    explicit DrawnPicture(TextureRegion region) : _region(std::move(region)) {}
    TextureRegion Region() override { return _region; }

private:
    TextureRegion _region;
};

}  // namespace

PicturePtr MakePicture(TextureRegion region) {
    return std::make_shared<DrawnPicture>(std::move(region));
}

SpritePtr MakeSprite(TexturePtr texture, float pixelsPerUnit) {
    const Vec2 pixels{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    std::string name = texture->Name();
    return std::make_shared<Sprite>(Sprite{.name = std::move(name),
                                           .picture = MakePicture({std::move(texture)}),
                                           .size = pixels / pixelsPerUnit});
}

}  // namespace engine
