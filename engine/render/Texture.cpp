#include "engine/render/Texture.h"

namespace engine {

SpritePtr MakeSprite(TexturePtr texture, float pixelsPerUnit) {
    const Vec2 pixels{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    std::string name = texture->Name();
    return std::make_shared<Sprite>(
        Sprite{.name = std::move(name), .texture = std::move(texture), .size = pixels / pixelsPerUnit});
}

}  // namespace engine
