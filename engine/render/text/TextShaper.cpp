/*
 * Converts a rich text to glyphs whose positions are fractions of the font size. Shape splits the
 * text into characters, finds their directions if needed and lets ShapeFrom group neighbours with
 * the same span, level and font. ShapeRun passes such a group to HarfBuzz and hands the resulting
 * glyphs and widths back to the characters. AppendEllipsis adds one character to a text that has
 * been shaped and runs the last two steps for it alone. The HarfBuzz buffer, the ICU object and
 * `_starts` are reused from call to call, so a shaper handles one text at a time.
 */
#include "engine/render/text/TextShaper.h"

#include <hb.h>
#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/utf16.h>

#include "engine/render/text/TextCharacters.h"

namespace engine {
namespace {

/// The height of pictures in a text, as a multiple of the font size. They are about as high as the line.
constexpr float SPRITE_HEIGHT = 1.15f;

/// The first code point that can belong to a right-to-left script.
constexpr char16_t FIRST_RIGHT_TO_LEFT = 0x590;

/// Turns off optional ligatures: a caret or letter-by-letter text couldn't stop inside them.
constexpr hb_feature_t FEATURES[] = {
    {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
    {HB_TAG('c', 'l', 'i', 'g'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
};

bool TurnsDirection(UChar32 c) {
    switch (u_charDirection(c)) {
        case U_RIGHT_TO_LEFT:
        case U_RIGHT_TO_LEFT_ARABIC:
        case U_ARABIC_NUMBER:
        case U_RIGHT_TO_LEFT_EMBEDDING:
        case U_RIGHT_TO_LEFT_OVERRIDE:
        case U_RIGHT_TO_LEFT_ISOLATE:
            return true;
        default:
            return false;
    }
}

bool HasRightToLeft(std::u16string_view text) {
    for (std::size_t at = 0; at < text.size();) {
        UChar32 c = 0;
        // Joins surrogate pairs, because some right-to-left scripts lie beyond 16 bits. It also
        // moves `at` forward.
        U16_NEXT(text.data(), at, text.size(), c);
        if (c >= FIRST_RIGHT_TO_LEFT && TurnsDirection(c)) return true;
    }
    return false;
}

/// Returns Japanese if the text contains kana, otherwise Chinese. The characters that both languages share
/// look different in each.
hb_language_t LanguageOf(std::u16string_view text) {
    static const hb_language_t japanese = hb_language_from_string("ja", -1);
    static const hb_language_t chinese = hb_language_from_string("zh-cn", -1);
    const auto isKana = [](char16_t c) { return c >= 0x3040 && c < 0x3100; };
    return std::ranges::any_of(text, isKana) ? japanese : chinese;
}

/// Appends the glyphs of a group of characters and returns how far they move the pen.
float AppendGlyphs(const Font& font, std::span<const hb_glyph_info_t> infos,
                   const hb_glyph_position_t* position, std::vector<ShapedGlyph>& out) {
    const float unit = 1 / font.UnitsPerSize();
    float pen = 0;
    for (const hb_glyph_info_t& info : infos) {
        const Vec2 offset{static_cast<float>(position->x_offset), static_cast<float>(position->y_offset)};
        // After shaping, `codepoint` holds the index of a glyph in the font, not a character.
        out.push_back({&font, static_cast<std::uint16_t>(info.codepoint), Vec2{pen, 0} + offset * unit});
        pen += static_cast<float>(position->x_advance) * unit;
        ++position;
    }
    return pen;
}

}  // namespace

struct TextShaper::Run {
    const Font& font;
    std::uint32_t first;
    std::uint32_t end;
    float letterSpacing;
};

TextShaper::TextShaper(FontBook& fonts) : _fonts(fonts), _buffer(hb_buffer_create()), _bidi(ubidi_open()) {}

TextShaper::~TextShaper() = default;

void TextShaper::CloseBuffer::operator()(hb_buffer_t* buffer) const {
    hb_buffer_destroy(buffer);
}
void TextShaper::CloseBidi::operator()(UBiDi* bidi) const {
    ubidi_close(bidi);
}

void TextShaper::Shape(RichText text, std::string_view face, float letterSpacing, ShapedText& out) {
    out.source = std::move(text);
    out.glyphs.clear();
    SplitCharacters(out);
    // FindDirections writes to the characters, so they must be split before. If it is skipped,
    // their levels stay 0, which is left to right.
    if (HasRightToLeft(out.source.text)) FindDirections(out);

    const Font* const main = _fonts.Main(_fonts.Find(face, false));
    // The main font sets the height even if other fonts supply letters. Without one, ascent and
    // descent still add up to 1, as TextPlacer divides by their sum.
    out.ascent = main ? main->Ascent() : 1;
    out.descent = main ? main->Descent() : 0;
    ShapeFrom(out, 0, face, letterSpacing);
}

void TextShaper::AppendEllipsis(ShapedText& text, std::string_view face, std::uint32_t like) {
    ShapedCharacter dots;
    dots.start = static_cast<std::uint32_t>(text.source.text.size());
    if (like < text.characters.size()) dots.span = text.characters[like].span;
    // The dots take the level of the paragraph, not of the character, so that they end the line in
    // its reading direction even after a word in the other direction.
    dots.level = dots.paragraph = like < text.characters.size() ? text.characters[like].paragraph : 0;
    text.source.text.push_back(u'…');
    text.characters.push_back(dots);
    ShapeFrom(text, static_cast<std::uint32_t>(text.characters.size()) - 1, face, 0);
}

void TextShaper::SplitCharacters(ShapedText& text) {
    const std::u16string& source = text.source.text;
    const std::vector<RichText::Span>& spans = text.source.spans;
    FindCharacters(source, _starts);
    text.characters.assign(_starts.size(), {});
    // Characters and spans are both sorted by start, so one pass is enough. With spans at 0 and 5,
    // the character at 5 belongs to the second.
    std::uint32_t span = 0;
    for (std::size_t i = 0; i < _starts.size(); ++i) {
        ShapedCharacter& character = text.characters[i];
        character.start = _starts[i];
        while (span + 1 < spans.size() && spans[span + 1].start <= character.start) ++span;
        character.span = span;
        character.isSprite = spans[span].format.sprite != nullptr;
        const char16_t first = source[character.start];
        character.isSpace = first == u' ' || first == u'\u3000';
        character.isNewLine = first == u'\n' || first == u'\r';
    }
}

void TextShaper::FindDirections(ShapedText& text) {
    const std::u16string& source = text.source.text;
    UErrorCode status = U_ZERO_ERROR;
    // With this default, a paragraph takes its direction from its first letter that has one, and
    // runs from left to right without such a letter.
    ubidi_setPara(_bidi.get(), source.data(), static_cast<std::int32_t>(source.size()), UBIDI_DEFAULT_LTR,
                  nullptr, &status);
    const UBiDiLevel* const levels = ubidi_getLevels(_bidi.get(), &status);
    if (U_FAILURE(status)) return;

    std::int32_t paragraphEnd = 0;
    UBiDiLevel paragraph = 0;
    for (ShapedCharacter& character : text.characters) {
        const auto start = static_cast<std::int32_t>(character.start);
        if (start >= paragraphEnd)
            ubidi_getParagraph(_bidi.get(), start, nullptr, &paragraphEnd, &paragraph, &status);
        character.level = levels[start];
        character.paragraph = paragraph;
    }
}

void TextShaper::ShapeFrom(ShapedText& text, std::uint32_t first, std::string_view face,
                           float letterSpacing) {
    const auto count = static_cast<std::uint32_t>(text.characters.size());
    const auto fontFor = [&](std::uint32_t index) {
        const ShapedCharacter& character = text.characters[index];
        const std::size_t end =
            index + 1 < count ? text.characters[index + 1].start : text.source.text.size();
        // The font is chosen for the whole character, so that a letter and its combining marks
        // come from the same one.
        const std::u16string_view letters(text.source.text.data() + character.start, end - character.start);
        return _fonts.For(_fonts.Find(face, text.source.spans[character.span].format.bold), letters);
    };
    const auto isShaped = [](const ShapedCharacter& character) {
        return !character.isNewLine && !character.isSprite;
    };

    while (first < count) {
        ShapedCharacter& start = text.characters[first];
        if (start.isSprite) {
            const Vec2 size = text.source.spans[start.span].format.sprite->size;
            // A picture of 64 by 32 is 2.3 font sizes wide. One without height takes no room.
            start.advance = size.y > 0 ? SPRITE_HEIGHT * size.x / size.y : 0;
        }
        const Font* const font = isShaped(start) ? fontFor(first) : nullptr;
        std::uint32_t end = first + 1;
        if (font) {
            // A run needs a single direction. It also ends with its span, because a shared glyph
            // couldn't have two formats.
            const auto continues = [&](const ShapedCharacter& next) {
                return next.span == start.span && next.level == start.level && isShaped(next);
            };
            while (end < count && continues(text.characters[end]) && fontFor(end) == font) ++end;
            ShapeRun({*font, first, end, letterSpacing}, text);
        }
        first = end;
    }
}

void TextShaper::ShapeRun(const Run& run, ShapedText& text) {
    const std::u16string& source = text.source.text;
    std::vector<ShapedCharacter>& characters = text.characters;
    const std::uint32_t begin = characters[run.first].start;
    const auto length = static_cast<std::uint32_t>(source.size());
    const std::uint32_t end = run.end < characters.size() ? characters[run.end].start : length;
    const bool rightToLeft = characters[run.first].IsRightToLeft();

    hb_buffer_t* const buffer = _buffer.get();
    hb_buffer_reset(buffer);
    // HarfBuzz gets the whole text and the part to shape, so that letters at the edge of a run
    // still take the joined form that fits their neighbours.
    hb_buffer_add_utf16(buffer, reinterpret_cast<const std::uint16_t*>(source.data()),
                        static_cast<int>(length), begin, static_cast<int>(end - begin));
    // Must be set before the guess, which fills in just the properties that are missing.
    hb_buffer_set_direction(buffer, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(buffer);
    // The whole text is searched for kana, so a run of Chinese characters alone is still shaped as
    // Japanese if kana stand elsewhere.
    if (hb_buffer_get_script(buffer) == HB_SCRIPT_HAN) hb_buffer_set_language(buffer, LanguageOf(source));
    hb_shape(run.font.Shaper(), buffer, FEATURES, std::size(FEATURES));

    unsigned count = 0;
    const hb_glyph_info_t* const infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* const positions = hb_buffer_get_glyph_positions(buffer, nullptr);

    // The glyphs are ordered from left to right. Each belongs to a cluster, a piece of the source text that
    // may be smaller or larger than a character. The loop below takes the glyphs in reading order, which
    // starts with the last one in right-to-left text.
    const auto inReadingOrder = [&](unsigned step) {
        return infos[rightToLeft ? count - 1 - step : step].cluster;
    };
    const auto startOf = [&](std::uint32_t index) { return index < run.end ? characters[index].start : end; };
    std::uint32_t next = run.first;
    // `taken` to `after` are the glyphs of a group, `firstCharacter` to `next` its characters. If
    // characters start at 0, 1 and 2 and the glyphs have clusters 0 and 2, the first glyph takes
    // characters 0 and 1, and the second takes character 2.
    for (unsigned taken = 0, after = 0; taken < count; taken = after) {
        const std::uint32_t firstCharacter = next++;
        // The glyph after a ligature may still belong to the ligature's last character, for example if that
        // ends with a non-joiner. Then it is taken, too.
        while (after < count && inReadingOrder(after) < startOf(next)) {
            ++after;
            const std::uint32_t groupEnd = after < count ? inReadingOrder(after) : end;
            while (next < run.end && characters[next].start < groupEnd) ++next;
        }

        ShapedCharacter& character = characters[firstCharacter];
        character.firstGlyph = static_cast<std::uint32_t>(text.glyphs.size());
        character.glyphCount = after - taken;
        // Of 10 glyphs in right-to-left text, those taken in steps 2 to 4 stand at 7 to 5, so
        // their leftmost is 10 - 5 = 5.
        const unsigned left = rightToLeft ? count - after : taken;
        const float width =
            AppendGlyphs(run.font, {infos + left, after - taken}, positions + left, text.glyphs);

        // Characters that are joined in one shape share its width. The first one in reading order holds the
        // glyphs.
        const auto sharing = static_cast<float>(next - firstCharacter);
        const float advance = width / sharing;
        // The first character in reading order stands at the right end of its group, but the
        // offsets count from the group's left. If two characters share a width of 1.2, the glyphs
        // move 0.6 to the left.
        if (rightToLeft)
            for (std::uint32_t i = 0; i < character.glyphCount; ++i)
                text.glyphs[character.firstGlyph + i].offset.x -= width - advance;
        // Spacing would tear joined letters apart in right-to-left scripts, and a character
        // without width would gain one.
        const float spacing = rightToLeft || width == 0 ? 0 : run.letterSpacing;
        for (std::uint32_t i = firstCharacter; i < next; ++i) characters[i].advance = advance + spacing;
    }
}

}  // namespace engine
