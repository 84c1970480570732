#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/render/Texture.h"

namespace client {

/// Finds sprites that somebody still shows again by name. It keeps none alive.
class SpriteCache {
public:
    /// In place of the last one. An empty key is ignored.
    void Add(const std::string& key, const engine::SpritePtr& sprite) {
        if (!key.empty()) _sprites[key] = sprite;
    }
    /// False, and no sprite, when there is none or it is gone.
    bool TryGet(const std::string& key, engine::SpritePtr& sprite) const {
        const auto known = _sprites.find(key);
        sprite = known == _sprites.end() ? nullptr : known->second.lock();
        return sprite != nullptr;
    }
    /// All whose keys begin so.
    void Forget(std::string_view beginning) {
        std::erase_if(_sprites,
                      [beginning](const auto& known) { return known.first.starts_with(beginning); });
    }

private:
    std::unordered_map<std::string, std::weak_ptr<const engine::Sprite>> _sprites;
};

}  // namespace client
