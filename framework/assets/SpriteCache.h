#pragma once

#include <cstdint>
#include <list>
#include <memory>
#include <unordered_map>

#include "engine/render/Texture.h"
#include "framework/core/ILogger.h"

namespace framework {

/// The pictures that were loaded last, up to a size. One that somebody still shows is found as well.
class SpriteCache {
public:
    SpriteCache(std::unique_ptr<ILogger> logger, std::int32_t maxCacheSizeMB);

    /// Null when it has to be loaded.
    engine::SpritePtr Get(std::uint64_t id);
    /// A picture that is known by this id already stays.
    void Add(std::uint64_t id, const engine::SpritePtr& sprite);
    /// Takes the place of the one that is known by this id.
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
    /// The one that was used last is at the end.
    std::list<CachedSprite> _cache;
    std::unordered_map<std::uint64_t, std::weak_ptr<const engine::Sprite>> _references;
};

}  // namespace framework
