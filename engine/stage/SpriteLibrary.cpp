/*
 * Reads sprites from nested objects of categories and labels, and finds them again by these two
 * names. Categories are in a map, while the labels of each are in a plain list, because Find falls
 * back to the first entry and so depends on their order.
 */
#include "engine/stage/SpriteLibrary.h"

namespace engine {
namespace {

struct PlacedSprite {
    SpritePtr sprite;
    Vec2 pivot{0.5f, 0.5f};

    static void Describe(Descriptor<PlacedSprite>& d) {
        d.Field("sprite", &PlacedSprite::sprite).Required();
        d.Field("pivot", &PlacedSprite::pivot);
    }
};

// Accepts a plain sprite reference, which keeps the sprite's own pivot, or an object that replaces
// the pivot.
SpritePtr ReadSprite(const Json& json, DataReader& reader) {
    PlacedSprite placed;
    if (!json.Is(Json::Kind::Object)) {
        Codec<SpritePtr>::Read(placed.sprite, json, reader);
        return placed.sprite;
    }
    Codec<PlacedSprite>::Read(placed, json, reader);
    if (!placed.sprite) return nullptr;
    // Changes the pivot on a copy, since other users may share the loaded sprite.
    Sprite sprite = *placed.sprite;
    sprite.pivot = placed.pivot;
    return std::make_shared<const Sprite>(std::move(sprite));
}

}  // namespace

void Codec<SpriteLibrary::Sprites>::Read(SpriteLibrary::Sprites& value, const Json& json,
                                         DataReader& reader) {
    if (!json.Is(Json::Kind::Object))
        return reader.Error(json, "expected an object that maps categories to sprites");
    value.categories.clear();
    for (const auto& [category, sprites] : json.Members()) {
        if (sprites.Members().empty())
            reader.Error(sprites, "expected an object that maps labels to sprites");
        auto& entries = value.categories[category];
        // A sprite that can't be read still gets its entry, with a null pointer, so Find can
        // return null for a known label too.
        for (const auto& [label, sprite] : sprites.Members())
            entries.push_back({label, ReadSprite(sprite, reader)});
    }
}

void SpriteLibrary::Describe(Descriptor<SpriteLibrary>& d) {
    d.Field("part", &SpriteLibrary::_part).Required();
    d.Field("sprites", &SpriteLibrary::_sprites).Required();
}

SpritePtr SpriteLibrary::Find(std::string_view category, std::string_view label) const {
    const auto found = _sprites.categories.find(category);
    // The check for an empty list protects the call of front() below.
    if (found == _sprites.categories.end() || found->second.empty()) return nullptr;
    const auto entry = std::ranges::find(found->second, label, &Entry::label);
    // With the entries `plain` and `torn`, in this order, the label `wet` gives the sprite of
    // `plain`.
    return (entry != found->second.end() ? *entry : found->second.front()).sprite;
}

}  // namespace engine
