#include "engine/stage/DyedSprites.h"

#include <array>

#include "engine/stage/ReadTexture.h"

namespace engine {
namespace {

Color32 Dyed(Color32 painted, const Dye& dye) {
    const Color c(painted);
    const float grey = std::min({c.r, c.g, c.b});
    const float first = c.r - grey;
    const float second = c.g - grey;
    return Color32(Color{grey + first * dye.first.r + second * dye.second.r,
                         grey + first * dye.first.g + second * dye.second.g,
                         c.b + first * dye.first.b + second * dye.second.b, c.a});
}

}  // namespace

SpritePtr DyedSprites::Get(const SpritePtr& sprite, const Dye& dye) {
    if (!sprite || !sprite->texture) return sprite;
    const Color32 first(dye.first);
    const Color32 second(dye.second);
    const Picture* found = nullptr;
    const auto [begin, end] = _pictures.equal_range(sprite->texture.get());
    for (auto i = begin; i != end && !found; ++i) {
        const Picture& picture = i->second;
        if (picture.uvMin == sprite->uvMin && picture.uvMax == sprite->uvMax && picture.first == first &&
            picture.second == second)
            found = &picture;
    }
    if (!found) {
        found = &_pictures
                     .emplace(sprite->texture.get(), Picture{sprite->texture, sprite->uvMin, sprite->uvMax,
                                                             first, second, DyeRegion(*sprite, dye)})
                     ->second;
    }
    Sprite dyed = *sprite;
    dyed.texture = found->dyed.texture;
    dyed.uvMin = found->dyed.uvMin;
    dyed.uvMax = found->dyed.uvMax;
    return std::make_shared<const Sprite>(std::move(dyed));
}

AtlasRegion DyedSprites::DyeRegion(const Sprite& sprite, const Dye& dye) {
    const Vec2 page{static_cast<float>(sprite.texture->Width()),
                    static_cast<float>(sprite.texture->Height())};
    const Vec2 used = (sprite.uvMax - sprite.uvMin) * page;
    // The last column and row may be used in part.
    const Vec2 size{std::ceil(used.x - 0.01f), std::ceil(used.y - 0.01f)};
    const Vec2 uvEnd = sprite.uvMin + size / page;
    const TexturePtr copy =
        _renderer.CreateTarget(static_cast<int>(size.x), static_cast<int>(size.y), "picture to dye");
    _renderer.SetTarget(copy);
    _renderer.Clear({0, 0, 0, 0});
    const std::array<Vertex, 4> corners{Vertex{{0, 0}, {}, sprite.uvMin},
                                        {{size.x, 0}, {}, {uvEnd.x, sprite.uvMin.y}},
                                        {size, {}, uvEnd},
                                        {{0, size.y}, {}, {sprite.uvMin.x, uvEnd.y}}};
    constexpr std::array<int, 6> INDICES{0, 1, 2, 0, 2, 3};
    _renderer.Draw(sprite.texture.get(), corners, INDICES);
    Pixels pixels = ReadTexture(_renderer, copy);
    for (Color32& color : pixels.data) color = Dyed(color, dye);

    AtlasRegion region = _pages.Add(pixels);
    region.uvMax = region.uvMin + (region.uvMax - region.uvMin) * (used / size);
    return region;
}

}  // namespace engine
