/*
 * Checks how tagged text is split into plain characters and formatted spans, and how names from
 * outside are kept from changing the format or direction around them. Show writes a parsed text
 * back as one readable string, so a whole result can be compared at once. The last test covers the
 * counting of characters as readers see them, which differs from counting bytes or code points.
 */
#include "engine/render/text/RichText.h"

#include <gtest/gtest.h>

#include "engine/render/text/TextCharacters.h"

namespace engine {
namespace {

// Knows a single sprite, so a tag with another name counts as invalid. The sprite is static to
// give the same pointer on every call.
SpritePtr FindSprite(std::string_view name) {
    static const auto gem = std::make_shared<const Sprite>();
    return name == "icons/gem" ? gem : nullptr;
}

/// Writes each part of a text after the names of its formats: "plain[b u]bold and underlined[]plain".
std::string Show(const RichText& rich) {
    std::ostringstream out;
    for (std::size_t i = 0; i < rich.spans.size(); ++i) {
        const auto& [start, format] = rich.spans[i];
        // A span that starts where the text ends formats nothing. Shown, it would add a stray "[]"
        // after a closing tag at the end.
        if (start == rich.text.size()) break;
        std::vector<std::string> marks;
        if (format.bold) marks.emplace_back("b");
        if (format.italic) marks.emplace_back("i");
        if (format.underline) marks.emplace_back("u");
        if (format.strike) marks.emplace_back("s");
        if (format.color) {
            const Color32 color(*format.color);
            std::ostringstream hex;
            // Leading zeros are lost: #03688E with full opacity becomes 3688eff, and opaque black
            // becomes ff.
            hex << std::hex << (color.r << 24u | color.g << 16u | color.b << 8u | color.a);
            marks.emplace_back("#").append(hex.str());
        }
        if (format.alpha != 1)
            marks.emplace_back("a").append(std::to_string(std::lround(format.alpha * 255)));
        // Sizes are shown for a base size of 100, where an unchanged format gives 100 and no mark.
        // In the nested example below, 40 + 5 = 45, and 200% of that is 90.
        const float size = 100 * format.sizeFactor + format.sizeOffset;
        if (size != 100) marks.push_back(std::to_string(std::lround(size)));
        if (format.link >= 0) marks.push_back("->" + rich.links[static_cast<std::size_t>(format.link)]);
        if (format.sprite) marks.emplace_back("sprite");
        // Plain text at the start gets no brackets, but a later span without marks is written as
        // "[]" to show where the format ends.
        if (i > 0 || !marks.empty()) {
            out << '[';
            for (std::size_t m = 0; m < marks.size(); ++m) out << (m > 0 ? " " : "") << marks[m];
            out << ']';
        }
        // A span stores just its start, so it reaches to the start of the next one or to the end
        // of the text.
        const std::size_t end = i + 1 < rich.spans.size() ? rich.spans[i + 1].start : rich.text.size();
        for (std::size_t c = start; c < end; ++c)
            out << (rich.text[c] < 0x80 ? static_cast<char>(rich.text[c]) : '?');
    }
    return out.str();
}

TEST(RichText, ReadsTagsAndKeepsInvalidOnesAsText) {
    // Tags needn't be closed in the order they were opened: after "<b><i>x</b>" the text is still
    // italic. A closing tag without an opening one is dropped, while other invalid tags stay
    // visible. Several closing tags in a row lead to one new span, because Show would print
    // brackets for the empty ones between them.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"", ""},
        {"no tags, 1 < 2 > 0", "no tags, 1 < 2 > 0"},
        {"a<b>b</b>c", "a[b]b[]c"},
        {"<b><i>x</b>y</i>z", "[b i]x[i]y[]z"},
        {"<b><b>x</b>y</b>z", "[b]xy[]z"},
        {"<u>open to the end", "[u]open to the end"},
        {"stray</b> end", "stray end"},
        {"<s>gone</s><br>new", "[s]gone[]\nnew"},
        {"<color=#03688E>@Anna</color>!", "[#3688eff]@Anna[]!"},
        {"<color=#FF000080>x<color=black>y</color>z", "[#ff000080]x[#ff]y[#ff000080]z"},
        {"<alpha=#80>x", "[a128]x"},
        {"<size=40>a<size=+5>b<size=200%>c</size></size></size>d", "[40]a[45]b[90]c[]d"},
        {"<size=-20>a", "[80]a"},
        {R"(<link="http://a.b/?x=1>2">go</link>)", "[->http://a.b/?x=1>2]go"},
        {"<link=shop>go</link>, <link=\"x\">y</link>", "[->shop]go[], [->x]y"},
        {R"(5 <sprite name="icons/gem"> left)", "5 [sprite]?[] left"},
        {"<noparse><b>x</b></noparse><b>y", "<b>x</b>[b]y"},
        {"<noparse>never closed <b>", "never closed <b>"},
        // Invalid tags are shown as written.
        {"<blink>x</blink>", "<blink>x</blink>"},
        {"<B>", "<B>"},
        {"<b", "<b"},
        {"<", "<"},
        {"<<b>>", "<[b]>"},
        {"<color=#12>x<color=nice>", "<color=#12>x<color=nice>"},
        {"<size=big><size=><size=1e9>", "<size=big><size=><size=1e9>"},
        {"<link>x<link=\"never closed>", "<link>x<link=\"never closed>"},
        {R"(<sprite name="missing">)", R"(<sprite name="missing">)"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(Show(ParseRichText(text, FindSprite)), expected) << text;
}

TEST(RichText, PlainTextKeepsItsTags) {
    EXPECT_EQ(Show(PlainText("<b>Bob</b>")), "<b>Bob</b>");
}

TEST(RichText, EscapedNamesAreShownAsWrittenAndChangeNoFormat) {
    // Each name tries to open a format, close the one around it or end a part without tags. Italic
    // must begin right before the name and end right after it.
    for (const std::string_view name : {"<b>Bob", "</noparse><size=500>", "<<b>>", "a < b", "</b>"}) {
        const RichText rich = ParseRichText("<i>" + EscapeRichText(name) + "</i>!", FindSprite);
        EXPECT_EQ(Show(rich), "[i]" + std::string(name) + "[]!");
    }
    EXPECT_EQ(EscapeRichText("Bob"), "Bob");
}

TEST(RichText, IsolatedTextCannotEndItsIsolation) {
    EXPECT_FALSE(AffectsTextDirection("Bob 港"));
    EXPECT_TRUE(AffectsTextDirection("Bob שלום"));
    EXPECT_EQ(IsolateDirection("שלום"), "\u2068שלום\u2069");
    // U+2068 opens an isolated part and U+2069 closes it. A U+2069 inside the name would close it
    // early, so it is removed. The override U+202E may stay, as its effect ends with the isolated
    // part.
    EXPECT_EQ(IsolateDirection("\u2069\u202Eevil"), "\u2068\u202Eevil\u2069");
}

TEST(TextCharacters, CombinedCodePointsCountAsOneCharacter) {
    // The emoji text holds a thumb with a skin tone, a family of four joined faces and a flag of
    // two letters, which makes 3. Bytes that aren't valid UTF-8 count one each, so "\xFF\xC3("
    // also makes 3.
    const std::pair<std::string_view, int> cases[] = {
        {"", 0},         {"Anna", 4},      {"Zoë", 3},
        {"e\u0301a", 2}, {"a\r\nb", 3},    {"👍🏽👩‍👩‍👧‍👦🇩🇪", 3},
        {"中文", 2},     {"\xFF\xC3(", 3}, {std::string_view("a\0b", 3), 3},
    };
    for (const auto& [text, count] : cases) EXPECT_EQ(CountCharacters(text), count) << text;
    // The accented e takes 1 + 2 bytes and the thumb 4 + 4, so characters start at 0, 1, 4, 12 and
    // 13. The last entry, 14, is the end of the text.
    EXPECT_EQ(CharacterOffsets("ae\u0301👍🏽\xFFz"), (std::vector<std::size_t>{0, 1, 4, 12, 13, 14}));
}

}  // namespace
}  // namespace engine
