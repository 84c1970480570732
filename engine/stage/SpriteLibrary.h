#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Descriptor.h"
#include "engine/render/Texture.h"

namespace engine {

/// The sprites for one part of a figure, such as its armour or its hair. A category is a position on the
/// body, and its labels name the alternative sprites for this position.
class SpriteLibrary {
public:
    struct Entry {
        std::string label;
        SpritePtr sprite;
    };
    struct Sprites {
        std::map<std::string, std::vector<Entry>, std::less<>> categories;
    };

    static void Describe(Descriptor<SpriteLibrary>& d);

    /// The part of the figure. A figure has one library for each part.
    const std::string& Part() const { return _part; }
    /// If the category has no sprite with this label, returns its first one, since not every look has every
    /// expression. Null if there is no such category.
    SpritePtr Find(std::string_view category, std::string_view label) const;

private:
    std::string _part;
    Sprites _sprites;
};

using SpriteLibraryPtr = std::shared_ptr<const SpriteLibrary>;

/// `{"body": {"plain": "hero/body", "torn": {"sprite": "hero/torn", "pivot": [0.5, 0.1]}}}`. The pivot is the
/// point of the sprite that is placed on the node that shows it, as a fraction of the sprite's size from the
/// lower left.
template <>
struct Codec<SpriteLibrary::Sprites> {
    static void Read(SpriteLibrary::Sprites& value, const Json& json, DataReader& reader);
    static bool IsMissing(const SpriteLibrary::Sprites& value) { return value.categories.empty(); }
};

}  // namespace engine
