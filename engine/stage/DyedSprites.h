#pragma once

#include <map>
#include <tuple>

#include "engine/render/PictureStore.h"
#include "engine/stage/Dye.h"

namespace engine {

/// Creates dyed copies of sprites. Copies with the same picture and colours share their pixels while any of
/// them exists.
class DyedSprites {
public:
    explicit DyedSprites(PictureStore& pictures) : _pictures(pictures) {}

    /// Returns the dyed copy, or the sprite itself if its pixels exist only on the graphics device.
    SpritePtr Get(const SpritePtr& sprite, const Dye& dye);

private:
    /// The original picture and the bytes of the two colours.
    using Key = std::tuple<const Picture*, std::uint32_t, std::uint32_t>;

    PictureStore& _pictures;
    std::map<Key, std::weak_ptr<Picture>> _dyed;
    std::size_t _sizeToTidy = 64;
};

}  // namespace engine
