#pragma once

#include "engine/core/Math.h"
#include "engine/data/Codec.h"

namespace engine {

/// Two colours for a picture that is painted in red and green. Red parts get the first colour, green parts
/// the second, and transitions from red to green blend the two. Grey and blue parts, such as light and
/// outlines, hardly change.
struct Dye {
    Color first;
    Color second;

    bool operator==(const Dye&) const = default;
};

/// Written as a list of two colours.
template <>
struct Codec<Dye> {
    static void Read(Dye& value, const Json& json, DataReader& reader) {
        if (json.Items().size() != 2) return reader.Error(json, "expected a list of two colours");
        Codec<Color>::Read(value.first, json.Items()[0], reader);
        Codec<Color>::Read(value.second, json.Items()[1], reader);
    }
};

}  // namespace engine
