#pragma once

#include "engine/core/Math.h"
#include "engine/data/Codec.h"

namespace engine {

/// Two colours for a picture that is painted to take them: red parts become the first, green ones the second,
/// and a passage from red to green runs from one to the other. What is grey, such as light and outlines,
/// stays.
struct Dye {
    Color first;
    Color second;

    bool operator==(const Dye&) const = default;
};

/// A list of two colours.
template <>
struct Codec<Dye> {
    static void Read(Dye& value, const Json& json, DataReader& reader) {
        if (json.Items().size() != 2) return reader.Error(json, "expected a list of two colours");
        Codec<Color>::Read(value.first, json.Items()[0], reader);
        Codec<Color>::Read(value.second, json.Items()[1], reader);
    }
};

}  // namespace engine
