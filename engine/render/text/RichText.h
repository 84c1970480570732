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

/// The format that tags give to a part of a text.
struct TextFormat {
    static constexpr int NO_LINK = -1;

    bool bold = false;
    bool italic = false;
    bool underline = false;
    bool strike = false;
    std::optional<Color> color;
    float alpha = 1;
    /// The font size is the label's size × `sizeFactor` + `sizeOffset`. The label's size can still change,
    /// because text may shrink to fit its area.
    float sizeFactor = 1;
    float sizeOffset = 0;
    /// An index into RichText::links.
    int link = NO_LINK;
    /// The picture that replaces each character of the span. Null for normal text.
    SpritePtr sprite;

    bool operator==(const TextFormat&) const = default;
};

/// A text without its tags, and the formats that they describe.
struct RichText {
    struct Span {
        std::uint32_t start;
        TextFormat format;
    };

    std::u16string text;
    /// In order. Each span ends where the next one starts, and the first starts at 0.
    std::vector<Span> spans;
    std::vector<std::string> links;
};

using SpriteLookup = std::function<SpritePtr(std::string_view name)>;

/// Keeps the text as it is, without interpreting tags.
RichText PlainText(std::string_view utf8);

/// Reads the tags <b> <i> <u> <s> <color=#RRGGBB[AA] or a name> <alpha=#AA> <size=40, +5, -5 or 120%>
/// <link="id"> <br> <sprite name="..."> <noparse>. A closing tag ends the last open tag of that name, if
/// there is one, so tags may overlap. Invalid tags are shown as written.
RichText ParseRichText(std::string_view utf8, const SpriteLookup& sprites);

/// Makes text from outside, such as a player's name, safe to insert into text with tags. Tags in it are shown
/// as written.
std::string EscapeRichText(std::string_view utf8);

/// Whether a text contains right-to-left characters, or control characters that change the direction of the
/// text around them.
bool AffectsTextDirection(std::string_view utf8);
/// Isolates the writing direction of a text that is inserted into a sentence. The text runs in its own
/// direction and doesn't change the order of the words around it. Works with and without tags.
std::string IsolateDirection(std::string_view utf8);

}  // namespace engine
