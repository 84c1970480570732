#pragma once

#include <map>
#include <tuple>

#include "engine/render/PictureStore.h"
#include "engine/stage/Dye.h"

namespace engine {

/// Dyes sprites. Those of the same picture and colours share their pixels while one of them is there.
class DyedSprites {
public:
    explicit DyedSprites(PictureStore& pictures) : _pictures(pictures) {}

    /// The sprite itself where its pixels are only on the graphics device.
    SpritePtr Get(const SpritePtr& sprite, const Dye& dye);

private:
    /// The picture, then the colours' bytes.
    using Key = std::tuple<const Picture*, std::uint32_t, std::uint32_t>;

    PictureStore& _pictures;
    std::map<Key, std::weak_ptr<Picture>> _dyed;
    std::size_t _sizeToTidy = 64;
};

}  // namespace engine
