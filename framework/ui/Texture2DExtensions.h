#pragma once

#include <cstdint>

#include "engine/render/Texture.h"

namespace framework::Texture2DExtensions {

/// Returns how much graphics memory the picture uses; 0 for null. All pictures are stored as uncompressed
/// RGBA.
inline std::int64_t GetMemoryUsageBytes(const engine::TexturePtr& texture2D) {
    return texture2D ? std::int64_t{4} * texture2D->Width() * texture2D->Height() : 0;
}

}  // namespace framework::Texture2DExtensions
