#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Descriptor.h"
#include "engine/render/Texture.h"

namespace engine {

/// The sprites of one part of a figure, such as its armor or its hair: by category, which is where on the
/// body they belong, and label, which is one of several pictures for that place.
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

    /// A figure has one library for each part.
    const std::string& Part() const { return _part; }
    /// The category's first sprite where it has none with this label: not every look comes with every
    /// expression. Null when there is no such category.
    SpritePtr Find(std::string_view category, std::string_view label) const;

private:
    std::string _part;
    Sprites _sprites;
};

using SpriteLibraryPtr = std::shared_ptr<const SpriteLibrary>;

/// `{"body": {"plain": "hero/body", "torn": {"sprite": "hero/torn", "pivot": [0.5, 0.1]}}}`. The pivot,
/// counted from the lower left, comes to lie on the figure's node.
template <>
struct Codec<SpriteLibrary::Sprites> {
    static void Read(SpriteLibrary::Sprites& value, const Json& json, DataReader& reader);
    static bool IsMissing(const SpriteLibrary::Sprites& value) { return value.categories.empty(); }
};

}  // namespace engine
