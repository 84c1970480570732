#pragma once

#include <cstdint>
#include <list>
#include <memory>
#include <unordered_map>

#include "engine/render/Texture.h"
#include "framework/core/ILogger.h"

namespace framework {

/// Keeps the most recently used pictures, up to a total size. It also finds older pictures that are still in
/// use elsewhere.
class SpriteCache {
public:
    SpriteCache(std::unique_ptr<ILogger> logger, std::int32_t maxCacheSizeMB);

    /// Returns null if the picture has to be loaded.
    engine::SpritePtr Get(std::uint64_t id);
    /// If the cache still holds a picture with this id, that one stays.
    void Add(std::uint64_t id, const engine::SpritePtr& sprite);
    /// Adds a picture, and removes any other with this id.
    void Update(std::uint64_t id, const engine::SpritePtr& sprite);
    void ForceClearAll() { _cache.clear(); }

    std::int64_t CurrentCacheSizeBytes() const;

private:
    struct CachedSprite {
        std::uint64_t id;
        engine::SpritePtr sprite;
        std::int64_t SizeInBytes() const;
    };

    std::list<CachedSprite>::iterator Find(std::uint64_t id);
    void ReleaseOldest();

    const std::unique_ptr<ILogger> _logger;
    const std::int64_t _maxCacheSizeBytes;
    /// Sorted by last use, the most recent at the end.
    std::list<CachedSprite> _cache;
    std::unordered_map<std::uint64_t, std::weak_ptr<const engine::Sprite>> _references;
};

}  // namespace framework
