/*
 * Recolours the pixels of a sprite's picture and wraps the result in a new sprite. A map of weak
 * pointers finds a dyed picture that is still in use, so equal requests share it, while the map
 * itself keeps no picture alive.
 */
#include "engine/stage/DyedSprites.h"

#include <algorithm>
#include <bit>

namespace engine {
namespace {

// Splits off the grey part and replaces only the surplus of red and green. For (1, 0.2, 0.2), grey
// is 0.2 and `first` 0.8, so red becomes 0.2 + 0.8 * first.r. Blue starts from its own value
// instead of grey, so blue parts stay blue.
Color32 Dyed(Color32 painted, const Dye& dye) {
    const Color c(painted);
    const float grey = std::min({c.r, c.g, c.b});
    const float first = c.r - grey;
    const float second = c.g - grey;
    return Color32(Color{grey + first * dye.first.r + second * dye.second.r,
                         grey + first * dye.first.g + second * dye.second.g,
                         c.b + first * dye.first.b + second * dye.second.b, c.a});
}

std::uint32_t Bytes(const Color& color) {
    return std::bit_cast<std::uint32_t>(Color32(color));
}

}  // namespace

SpritePtr DyedSprites::Get(const SpritePtr& sprite, const Dye& dye) {
    if (!sprite) return sprite;
    // A new key gets an empty pointer, which fails to lock just like an expired one, so both cases
    // lead to dyeing.
    std::weak_ptr<Picture>& shared = _dyed[{sprite->picture.get(), Bytes(dye.first), Bytes(dye.second)}];
    PicturePtr picture = shared.lock();
    if (!picture) {
        // The function keeps the original alive, so that no other picture can get its address, which is part
        // of the key.
        picture = _pictures.AddChanged(sprite->picture, [original = sprite->picture, dye](Pixels& pixels) {
            for (Color32& color : pixels.data) color = Dyed(color, dye);
        });
        if (!picture) return sprite;
        shared = picture;
    }
    if (_dyed.size() > _sizeToTidy) {
        std::erase_if(_dyed, [](const auto& entry) { return entry.second.expired(); });
        // Waiting until the map has doubled keeps tidying rare: with 100 entries left, the next
        // one comes above 200.
        _sizeToTidy = std::max<std::size_t>(64, _dyed.size() * 2);
    }
    Sprite dyed = *sprite;
    dyed.picture = std::move(picture);
    return std::make_shared<const Sprite>(std::move(dyed));
}

}  // namespace engine
