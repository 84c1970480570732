/*
 * Keeps pictures on two levels: `_cache` owns the recently used ones in order of use, while
 * `_references` only watches the added ones. `Get` can therefore still find a picture that has
 * left the list but is owned elsewhere. `Add` drops the oldest entries once the size limit is
 * reached.
 */
#include "framework/assets/SpriteCache.h"

#include <algorithm>
#include <numeric>

#include "framework/core/StringUtils.h"

namespace framework {

SpriteCache::SpriteCache(std::unique_ptr<ILogger> logger, std::int32_t maxCacheSizeMB)
    : _logger(std::move(logger)), _maxCacheSizeBytes(std::int64_t{maxCacheSizeMB} << 20) {
    _logger->Info("cache size (MB): " + StringUtils::BytesToHumanReadable(_maxCacheSizeBytes, 1));
}

engine::SpritePtr SpriteCache::Get(std::uint64_t id) {
    if (const auto cached = Find(id); cached != _cache.end()) {
        // Marks the picture as the most recently used. `splice` moves the entry without
        // invalidating `cached`.
        _cache.splice(_cache.end(), _cache, cached);
        return cached->sprite;
    }
    const auto reference = _references.find(id);
    if (reference == _references.end()) return nullptr;
    engine::SpritePtr sprite = reference->second.lock();
    if (!sprite) _references.erase(reference);
    return sprite;
}

void SpriteCache::Add(std::uint64_t id, const engine::SpritePtr& sprite) {
    _references[id] = sprite;
    if (Find(id) != _cache.end()) return;
    _cache.push_back({id, sprite});
    if (CurrentCacheSizeBytes() >= _maxCacheSizeBytes) ReleaseOldest();
}

void SpriteCache::Update(std::uint64_t id, const engine::SpritePtr& sprite) {
    // `Add` would keep an existing entry, so it has to go first.
    if (const auto cached = Find(id); cached != _cache.end()) _cache.erase(cached);
    Add(id, sprite);
}

std::int64_t SpriteCache::CurrentCacheSizeBytes() const {
    return std::accumulate(_cache.begin(), _cache.end(), std::int64_t{0},
                           [](std::int64_t sum, const CachedSprite& s) { return sum + s.SizeInBytes(); });
}

std::int64_t SpriteCache::CachedSprite::SizeInBytes() const {
    // Counts 4 bytes per pixel: a picture of 1024 x 1024 takes 4,194,304 bytes.
    return 4 * static_cast<std::int64_t>(sprite->size.x) * static_cast<std::int64_t>(sprite->size.y);
}

std::list<SpriteCache::CachedSprite>::iterator SpriteCache::Find(std::uint64_t id) {
    return std::ranges::find(_cache, id, &CachedSprite::id);
}

void SpriteCache::ReleaseOldest() {
    std::int64_t kept = 0;
    auto first = _cache.end();
    // Goes back from the newest picture while the sum fits into half the limit. With a limit of
    // 100 and sizes 30, 40, 20, 25 from oldest to newest, 25 and 20 stay, since another 40 would
    // make 85.
    while (first != _cache.begin() && kept + std::prev(first)->SizeInBytes() <= _maxCacheSizeBytes / 2)
        kept += (--first)->SizeInBytes();
    _cache.erase(_cache.begin(), first);
    _logger->Info("releasing cache size, current size: " + StringUtils::BytesToHumanReadable(kept, 1));
}

}  // namespace framework
