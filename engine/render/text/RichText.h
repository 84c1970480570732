#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Texture.h"

namespace engine {

/// What tags say about a stretch of text.
struct TextFormat {
    static constexpr int NO_LINK = -1;

    bool bold = false;
    bool italic = false;
    bool underline = false;
    bool strike = false;
    std::optional<Color> color;
    float alpha = 1;
    /// Size = the label's size × factor + offset, so that a text can be tried in several sizes.
    float sizeFactor = 1;
    float sizeOffset = 0;
    /// A place in RichText::links.
    int link = NO_LINK;
    /// Set for the one character that stands for a picture.
    SpritePtr sprite;

    bool operator==(const TextFormat&) const = default;
};

/// A text freed of its tags.
struct RichText {
    struct Span {
        std::uint32_t start;
        TextFormat format;
    };

    std::u16string text;
    /// In order; each reaches to the next one's start. The first starts at 0.
    std::vector<Span> spans;
    std::vector<std::string> links;
};

using SpriteLookup = std::function<SpritePtr(std::string_view name)>;

/// Takes a text as it stands.
RichText PlainText(std::string_view utf8);

/// Understands <b> <i> <u> <s> <color=#RRGGBB[AA] or a name> <alpha=#AA> <size=40, +5, -5 or 120%>
/// <link="id"> <br> <sprite name="..."> <noparse>. Each closing tag ends the last open one of its name, in
/// any order; what is no valid tag shows as written.
RichText ParseRichText(std::string_view utf8, const SpriteLookup& sprites);

/// Makes outside text, such as a player's name, safe to put between tags: it shows exactly as written.
std::string EscapeRichText(std::string_view utf8);

/// Whether a text has anything that runs from right to left, or makes other text do so.
bool MayTurnNeighbours(std::string_view utf8);
/// Sets a text apart in a sentence, with or without tags: it runs in its own direction, and has no say in
/// that of the words beside it.
std::string IsolateDirection(std::string_view utf8);

}  // namespace engine
