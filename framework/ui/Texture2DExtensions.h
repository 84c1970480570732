#pragma once

#include <cstdint>

#include "engine/render/Texture.h"

namespace framework::Texture2DExtensions {

/// What the picture takes of the graphics memory; 0 for a missing one. All are kept as plain RGBA.
inline std::int64_t GetMemoryUsageBytes(const engine::TexturePtr& texture2D) {
    return texture2D ? std::int64_t{4} * texture2D->Width() * texture2D->Height() : 0;
}

}  // namespace framework::Texture2DExtensions
