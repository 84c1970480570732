/*
 * Reads simple values from JSON. The numeric types share one pattern: `ReadNumbers` fills a local
 * array, and the target is assigned only if that succeeds, so it never ends up half changed.
 * Colours go through `Constant` first, because the text may name a theme colour.
 */
#include "engine/data/Codec.h"

#include <array>

#include "engine/core/ColorText.h"

namespace engine {

void Codec<bool>::Read(bool& value, const Json& json, DataReader& reader) {
    if (const auto read = json.AsBool()) {
        value = *read;
    } else {
        reader.Error(json, "expected true or false");
    }
}

void Codec<std::string>::Read(std::string& value, const Json& json, DataReader& reader) {
    if (const std::string* const text = json.AsText()) {
        value = *text;
    } else {
        reader.Error(json, "expected a string");
    }
}

void Codec<Vec2>::Read(Vec2& value, const Json& json, DataReader& reader) {
    std::array<float, 2> n;
    if (reader.ReadNumbers(json, n)) value = {n[0], n[1]};
}

void Codec<Vec3>::Read(Vec3& value, const Json& json, DataReader& reader) {
    std::array<float, 3> n{};
    // Only a list of exactly two asks for two numbers; the zeroed array then supplies z, so [4, 5]
    // becomes (4, 5, 0).
    const std::size_t count = json.Items().size() == 2 ? 2 : 3;
    if (reader.ReadNumbers(json, std::span(n).first(count))) value = {n[0], n[1], n[2]};
}

void Codec<Rect>::Read(Rect& value, const Json& json, DataReader& reader) {
    std::array<float, 4> n;
    if (reader.ReadNumbers(json, n)) value = {{n[0], n[1]}, {n[2], n[3]}};
}

void Codec<Border>::Read(Border& value, const Json& json, DataReader& reader) {
    std::array<float, 4> n;
    if (reader.ReadNumbers(json, n)) value = {n[0], n[1], n[2], n[3]};
}

void Codec<Color>::Read(Color& value, const Json& json, DataReader& reader) {
    const Json* const constant = reader.Constant(json, Json::Kind::Text);
    if (!constant) return;
    const std::string* const text = constant->AsText();
    // A constant that isn't text takes the same error path as text that can't be parsed.
    if (const auto color = text ? ParseColor(*text) : std::nullopt) {
        value = *color;
    } else {
        reader.Error(json, "expected a colour such as \"#RRGGBB\", \"#RRGGBBAA\" or \"@ink\"");
    }
}

}  // namespace engine
