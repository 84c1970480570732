#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/render/Texture.h"

namespace client {

/// Finds sprites by their keys while something else still uses them. Doesn't keep them alive.
class SpriteCache {
public:
    /// Replaces an earlier sprite with the same key. Ignores an empty key.
    void Add(const std::string& key, const engine::SpritePtr& sprite) {
        if (!key.empty()) _sprites[key] = sprite;
    }
    /// Returns false and sets `sprite` to null if the key is unknown or its sprite has been released.
    bool TryGet(const std::string& key, engine::SpritePtr& sprite) const {
        const auto known = _sprites.find(key);
        sprite = known == _sprites.end() ? nullptr : known->second.lock();
        return sprite != nullptr;
    }
    /// Removes all sprites whose keys begin with `beginning`.
    void Forget(std::string_view beginning) {
        std::erase_if(_sprites,
                      [beginning](const auto& known) { return known.first.starts_with(beginning); });
    }

private:
    std::unordered_map<std::string, std::weak_ptr<const engine::Sprite>> _sprites;
};

}  // namespace client
