/*
 * Turns UTF-8 text with tags into UTF-16 characters and a list of spans that give each stretch its
 * format. Parser walks through the input once: text between tags is decoded and appended, and each
 * "<" is tried as a tag, first by ReadTag and then by Handle. Valid opening tags stay in a list,
 * from which the format is rebuilt when one of them is closed. If a tag is rejected at either
 * step, its "<" becomes a normal character and reading goes on right after it. EscapeRichText and
 * IsolateDirection work on UTF-8 before it is parsed.
 */
#include "engine/render/text/RichText.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <charconv>

#include "engine/core/ColorText.h"
#include "engine/render/text/TextCharacters.h"

namespace engine {
namespace {

constexpr char16_t SPRITE_CHARACTER = 0xFFFC;
constexpr std::string_view FIRST_STRONG_ISOLATE = "\u2068";
constexpr std::string_view POP_ISOLATE = "\u2069";

// The views point into the text that is being parsed, so a tag must not outlive it. `length`
// includes both angle brackets.
struct Tag {
    std::string_view name;
    std::string_view value;
    bool closing = false;
    std::size_t length = 0;
    // The index that a link tag gets in RichText::links. It is kept here so that Close can apply
    // the tag again with the same index.
    int link = TextFormat::NO_LINK;
};

struct NamedColor {
    std::string_view name;
    Color32 color;
};

constexpr NamedColor COLORS[] = {
    {"black", {0, 0, 0}},       {"white", {255, 255, 255}}, {"grey", {128, 128, 128}},
    {"red", {230, 50, 40}},     {"green", {50, 170, 70}},   {"blue", {40, 110, 230}},
    {"yellow", {255, 215, 60}}, {"orange", {250, 140, 30}}, {"purple", {150, 70, 200}},
};

struct Switch {
    std::string_view name;
    bool TextFormat::*field;
};

constexpr Switch SWITCHES[] = {
    {"b", &TextFormat::bold},
    {"i", &TextFormat::italic},
    {"u", &TextFormat::underline},
    {"s", &TextFormat::strike},
};

/// Reads <name>, </name>, <name=value>, <name="value"> and <sprite name="value">.
std::optional<Tag> ReadTag(std::string_view text) {
    Tag tag;
    // The caller has made sure that the text starts with "<".
    std::size_t at = 1;
    if (at < text.size() && text[at] == '/') {
        tag.closing = true;
        ++at;
    }
    const std::size_t nameStart = at;
    while (at < text.size() && text[at] >= 'a' && text[at] <= 'z') ++at;
    tag.name = text.substr(nameStart, at - nameStart);
    if (tag.name.empty()) return std::nullopt;

    constexpr std::string_view SPRITE_ATTRIBUTE = " name";
    if (tag.name == "sprite" && text.substr(at).starts_with(SPRITE_ATTRIBUTE)) at += SPRITE_ATTRIBUTE.size();
    if (at < text.size() && text[at] == '=') {
        ++at;
        const bool quoted = at < text.size() && text[at] == '"';
        if (quoted) ++at;
        // An unquoted value can't contain "<" or a line feed. They stop the search as well, and
        // the check for ">" below then rejects the tag.
        const std::size_t end = text.find_first_of(quoted ? "\"" : "<>\n", at);
        if (end == std::string_view::npos) return std::nullopt;
        tag.value = text.substr(at, end - at);
        at = quoted ? end + 1 : end;
    }
    if (at >= text.size() || text[at] != '>') return std::nullopt;
    tag.length = at + 1;
    return tag;
}

std::optional<Color> ReadColor(std::string_view text) {
    for (const NamedColor& named : COLORS)
        if (named.name == text) return Color(named.color);
    return ParseColor(text);
}

/// Reads an alpha value of two hexadecimal digits, such as "#80". Returns nothing for any other string.
std::optional<float> ReadAlpha(std::string_view text) {
    if (text.size() != 3) return std::nullopt;
    // Puts the two digits where the alpha of a full colour is: "#80" is read as "#00000080", and
    // only the alpha is used.
    const auto color = ParseColor("#000000" + std::string(text.substr(1)));
    return color && text[0] == '#' ? std::optional(color->a) : std::nullopt;
}

// Combines a size with the one already in `format`, which comes from the enclosing tags. If the
// number is malformed, `format` stays unchanged.
bool ApplySize(std::string_view text, TextFormat& format) {
    const bool grows = text.starts_with('+');
    const bool relative = grows || text.starts_with('-');
    const bool percent = text.ends_with('%');
    // `from_chars` accepts a minus but no plus, so only the plus is removed. The minus makes the
    // number negative: "-20%" gives a factor of 1 - 0.2 = 0.8.
    if (grows) text.remove_prefix(1);
    if (percent) text.remove_suffix(1);
    float number = 0;
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number, std::chars_format::fixed);
    if (text.empty() || error != std::errc() || stop != end || !std::isfinite(number)) return false;

    if (percent) {
        const float factor = relative ? 1 + number / 100 : number / 100;
        format.sizeFactor *= factor;
        // The percentage applies to the whole size so far, so the offset is scaled, too. Inside
        // size=40 (factor 0, offset 40), size=50% gives factor 0 and offset 20.
        format.sizeOffset *= factor;
    } else if (relative) {
        format.sizeOffset += number;
    } else {
        // With a factor of 0, the size no longer depends on the label's size.
        format.sizeFactor = 0;
        format.sizeOffset = number;
    }
    return true;
}

/// Applies a tag to `format`. Returns false if the tag doesn't exist or has an invalid value.
bool Apply(const Tag& tag, TextFormat& format) {
    for (const Switch& entry : SWITCHES) {
        if (entry.name != tag.name) continue;
        // This changes `format` even if the tag turns out to be invalid, as in "b=1". Open
        // therefore passes a copy and drops it on failure.
        format.*entry.field = true;
        return tag.value.empty();
    }
    if (tag.name == "color") {
        format.color = ReadColor(tag.value);
        return format.color.has_value();
    }
    if (tag.name == "alpha") {
        const std::optional<float> alpha = ReadAlpha(tag.value);
        format.alpha = alpha.value_or(1.0f);
        return alpha.has_value();
    }
    if (tag.name == "size") return ApplySize(tag.value, format);
    if (tag.name == "link") {
        format.link = tag.link;
        return !tag.value.empty();
    }
    return false;
}

// Must know every name that Apply accepts. Otherwise a tag could be opened, but its closing tag
// would be shown as text.
bool IsPaired(std::string_view name) {
    constexpr std::string_view OTHERS[] = {"color", "alpha", "size", "link"};
    return std::ranges::find(SWITCHES, name, &Switch::name) != std::end(SWITCHES) ||
           std::ranges::find(OTHERS, name) != std::end(OTHERS);
}

// Holds the state of a single parse. Once Parse has started the first span, `_result.spans` is
// never empty, so its last entry always has the current format. Parse moves the result out, so it
// can run only once per object.
class Parser {
public:
    explicit Parser(const SpriteLookup& sprites) : _sprites(sprites) {}

    RichText Parse(std::string_view text) {
        StartSpan({});
        while (!text.empty()) {
            const std::size_t literal = std::min(text.find('<'), text.size());
            AppendDecoded(text.substr(0, literal), _result.text);
            text.remove_prefix(literal);
            if (text.empty()) break;

            const std::optional<Tag> tag = ReadTag(text);
            // Handled here and not in Handle, because it also consumes the text after the tag.
            if (tag && tag->name == "noparse" && !tag->closing) {
                text = TakeVerbatim(text.substr(tag->length));
            } else if (tag && Handle(*tag)) {
                text.remove_prefix(tag->length);
            } else {
                _result.text.push_back(u'<');
                // Skips only the "<", because a valid tag can follow within the rejected text, as
                // in "<<b>".
                text.remove_prefix(1);
            }
        }
        return std::move(_result);
    }

private:
    // Appends everything up to the closing tag and returns what follows it. Without a closing tag,
    // the whole rest is taken as it is.
    std::string_view TakeVerbatim(std::string_view text) {
        constexpr std::string_view END = "</noparse>";
        const std::size_t end = text.find(END);
        AppendDecoded(text.substr(0, end), _result.text);
        return end == std::string_view::npos ? std::string_view() : text.substr(end + END.size());
    }

    bool Handle(const Tag& tag) {
        if (tag.closing) return Close(tag.name);
        if (tag.name == "br") {
            _result.text.push_back(u'\n');
            return true;
        }
        if (tag.name == "sprite") return InsertSprite(tag.value);
        return Open(tag);
    }

    bool Open(Tag tag) {
        tag.link = static_cast<int>(_result.links.size());
        TextFormat format = _result.spans.back().format;
        if (!Apply(tag, format)) return false;
        // Added only after Apply has accepted the tag, so that a rejected link leaves no entry.
        // Its index is the size that was read above.
        if (tag.name == "link") _result.links.emplace_back(tag.value);
        _open.push_back(tag);
        StartSpan(std::move(format));
        return true;
    }

    // Builds the format anew from the tags that remain open, in their order. Going back to an
    // earlier format wouldn't work, because tags may overlap: after b, i and /b, the italics must
    // remain.
    bool Close(std::string_view name) {
        if (!IsPaired(name)) return false;
        const auto last = std::ranges::find(_open.rbegin(), _open.rend(), name, &Tag::name);
        if (last == _open.rend()) return true;
        // The base of a reverse iterator is the element after the one it refers to, so it has to
        // advance by one first.
        _open.erase(std::next(last).base());
        TextFormat format;
        for (const Tag& tag : _open) Apply(tag, format);
        StartSpan(std::move(format));
        return true;
    }

    bool InsertSprite(std::string_view name) {
        SpritePtr sprite = _sprites ? _sprites(name) : nullptr;
        if (!sprite) return false;
        // A copy, because StartSpan can remove this span or move the vector's contents.
        const TextFormat around = _result.spans.back().format;
        TextFormat format = around;
        format.sprite = std::move(sprite);
        StartSpan(std::move(format));
        _result.text.push_back(SPRITE_CHARACTER);
        StartSpan(around);
        return true;
    }

    // Makes `format` apply from the current end of the text. A last span without characters is
    // replaced, and an unchanged format adds no span. So the starts strictly increase, and a pair
    // of tags with nothing between them leaves no trace.
    void StartSpan(TextFormat format) {
        const auto start = static_cast<std::uint32_t>(_result.text.size());
        std::vector<RichText::Span>& spans = _result.spans;
        if (!spans.empty() && spans.back().start == start) spans.pop_back();
        if (spans.empty() || spans.back().format != format) spans.push_back({start, std::move(format)});
    }

    const SpriteLookup& _sprites;
    RichText _result;
    std::vector<Tag> _open;
};

// Moves `at` behind the code point. Damaged bytes give U+FFFD and also advance it, so loops that
// use this always end.
UChar32 TakeCodePoint(std::string_view utf8, std::size_t& at) {
    UChar32 c = 0;
    U8_NEXT_OR_FFFD(reinterpret_cast<const std::uint8_t*>(utf8.data()), at, utf8.size(), c);
    return c;
}

bool ChangesDirection(UChar32 c) {
    switch (u_charDirection(c)) {
        case U_RIGHT_TO_LEFT:
        case U_RIGHT_TO_LEFT_ARABIC:
        case U_RIGHT_TO_LEFT_EMBEDDING:
        case U_RIGHT_TO_LEFT_OVERRIDE:
        case U_LEFT_TO_RIGHT_EMBEDDING:
        case U_LEFT_TO_RIGHT_OVERRIDE:
        case U_RIGHT_TO_LEFT_ISOLATE:
        case U_ARABIC_NUMBER:
            return true;
        default:
            return false;
    }
}

// U+2066 to U+2068 start an isolate, and U+2069 ends one. A start without an end would use up the
// mark that IsolateDirection appends, so both kinds count.
bool IsIsolateControl(UChar32 c) {
    return c >= 0x2066 && c <= 0x2069;
}

}  // namespace

RichText PlainText(std::string_view utf8) {
    RichText result;
    AppendDecoded(utf8, result.text);
    result.spans.push_back({0, {}});
    return result;
}

RichText ParseRichText(std::string_view utf8, const SpriteLookup& sprites) {
    return Parser(sprites).Parse(utf8);
}

std::string EscapeRichText(std::string_view utf8) {
    std::string escaped;
    escaped.reserve(utf8.size());
    for (const char c : utf8) {
        // Each "<" gets a verbatim section of its own. This also splits up a "</noparse>" within
        // the text, so that it can't end a section early.
        if (c == '<')
            escaped += "<noparse><</noparse>";
        else
            escaped += c;
    }
    return escaped;
}

bool AffectsTextDirection(std::string_view utf8) {
    for (std::size_t at = 0; at < utf8.size();)
        if (ChangesDirection(TakeCodePoint(utf8, at))) return true;
    return false;
}

std::string IsolateDirection(std::string_view utf8) {
    std::string isolated(FIRST_STRONG_ISOLATE);
    for (std::size_t at = 0; at < utf8.size();) {
        const std::size_t start = at;
        // Leave out control characters that could end the isolation around the text.
        if (!IsIsolateControl(TakeCodePoint(utf8, at))) isolated += utf8.substr(start, at - start);
    }
    return isolated.append(POP_ISOLATE);
}

}  // namespace engine
