/*
 * Lays out text and checks the result in two ways: by the numbers the layout reports, such as
 * lines, carets and link areas, and by the corners or pixels it produces. Corners collects what a
 * layout emits without drawing it, four corners to a quad, so tests can count and colour-check
 * quads. DrawnRect really draws and measures what is visible. Tests change the shared style before
 * they call Layout, while paint is passed later, when corners are emitted.
 */
#include "engine/render/text/Typesetter.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/render/text/TextCharacters.h"
#include "tests/engine/render/Drawing.h"

namespace engine {
namespace {

constexpr int WIDTH = 400;
constexpr int HEIGHT = 200;
// Scene y points up and pixel y points down, so the top of this area is at y = 200 in the scene
// and at row 0 in the picture.
constexpr Rect AREA{{0, 0}, {WIDTH, HEIGHT}};
/// One scene unit is one pixel in these tests.
constexpr Matrix TO_PIXELS{{1, 0}, {0, -1}, {0, HEIGHT}};

class TypesetterTest : public testing::Test {
protected:
    TextLayout Layout(std::string_view text, const TextFlow& flow = {}, const Rect& area = AREA) {
        return _typesetter.Layout(text, _style, flow, area, 1);
    }

    static std::vector<Vertex> Corners(const TextLayout& layout, const TextPaint& paint = {},
                                       const Matrix& toPixels = TO_PIXELS) {
        std::vector<Vertex> corners;
        for (const TextLayout::Run& run : layout.Runs()) layout.Emit(run, toPixels, paint, corners);
        return corners;
    }

    /// Draws a layout and returns the smallest rectangle around everything visible, in scene units.
    Rect DrawnRect(const TextLayout& layout) {
        _display.Clear({0, 0, 0, 1});
        for (const TextLayout::Run& run : layout.Runs()) {
            std::vector<Vertex> corners;
            layout.Emit(run, TO_PIXELS, {}, corners);
            std::vector<int> indices;
            // Each quad has four corners and is drawn as the triangles 0, 1, 2 and 0, 2, 3,
            // counted from its first corner.
            for (int first = 0; first < static_cast<int>(corners.size()); first += 4)
                for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
            _display.Draw(run.texture.get(), corners, indices);
        }
        const Pixels picture = _display.Read();
        // The limits start at the opposite ends, so the first visible pixel replaces both.
        Vec2 min{WIDTH, HEIGHT};
        Vec2 max{0, 0};
        for (int y = 0; y < HEIGHT; ++y) {
            for (int x = 0; x < WIDTH; ++x) {
                // Skips the faint pixels at smoothed edges. Green is tested, so the text must be
                // drawn in a colour that contains it.
                if (picture.At(x, y).g < 40) continue;
                // Row 0 is the top of the picture and covers scene y from 199 to 200. The 1 added
                // to the maximum below takes in the far side of the pixel.
                const Vec2 corner{static_cast<float>(x), static_cast<float>(HEIGHT - 1 - y)};
                min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
                max = {std::max(max.x, corner.x + 1), std::max(max.y, corner.y + 1)};
            }
        }
        return Rect::FromMinMax(min, max);
    }

    Display _display{InMemory(WIDTH, HEIGHT)};
    AtlasPages _pages{_display, 1024};
    Typesetter _typesetter{_pages};
    TextStyle _style;
};

// Allows one unit on each side, because letters move to whole pixels when they are drawn.
void ExpectInside(const Rect& inner, const Rect& outer) {
    EXPECT_GE(inner.position.x, outer.position.x - 1);
    EXPECT_GE(inner.position.y, outer.position.y - 1);
    EXPECT_LE(inner.Max().x, outer.Max().x + 1);
    EXPECT_LE(inner.Max().y, outer.Max().y + 1);
}

TEST_F(TypesetterTest, DrawsAlignedTextWithinItsMeasuredSize) {
    const std::string_view text = "Éxy two lines\nof Ågj";
    const Vec2 size = _typesetter.Measure(text, _style, {});
    EXPECT_EQ(Layout(text).Lines().size(), 2u);
    for (const auto horizontal : {HorizontalAlign::Left, HorizontalAlign::Center, HorizontalAlign::Right}) {
        for (const auto vertical : {VerticalAlign::Top, VerticalAlign::Middle, VerticalAlign::Bottom}) {
            const TextFlow flow{.horizontal = horizontal, .vertical = vertical};
            const TextLayout layout = Layout(text, flow);
            EXPECT_EQ(layout.Size(), size);
            // Relies on the alignments being numbered 0, 1, 2 in the order of the loops. Top gives
            // 1 and bottom 0, as y points up: text at the bottom right has the part {1, 0} of the
            // free space before it.
            const Vec2 part{static_cast<float>(horizontal) / 2, 1 - static_cast<float>(vertical) / 2};
            const Rect expected{(AREA.size - size) * part, size};
            const Rect drawn = DrawnRect(layout);
            ExpectInside(drawn, expected);
            // Letters with ascenders and descenders fill most of the height.
            EXPECT_GT(drawn.size.y, size.y * 0.85f);
            // ExpectInside finds a measured size that is too small, and these lower limits find
            // one that is too large.
            EXPECT_GT(drawn.size.x, size.x * 0.95f);
        }
    }
}

TEST_F(TypesetterTest, WrapsBetweenWordsAndSplitsOnlyTooLongWords) {
    const std::string_view text = "The quick brown fox jumps over the lazy dog";
    const TextLayout layout = Layout(text, {}, {{0, 0}, {200, HEIGHT}});
    ASSERT_GT(layout.Lines().size(), 2u);
    int next = 0;
    for (const TextLayout::Line& line : layout.Lines()) {
        EXPECT_LE(line.rect.size.x, 200.01f);
        EXPECT_EQ(line.firstCharacter, next);
        // A space at a break belongs to the line before it, so a new line starts right after one.
        // The text is ASCII, so a character's number is also its place in the string.
        EXPECT_TRUE(next == 0 || text[static_cast<std::size_t>(next) - 1] == ' ');
        next = line.endCharacter;
    }
    EXPECT_EQ(next, layout.CharacterCount());

    EXPECT_EQ(Layout(text, {.wrap = false}, {{0, 0}, {200, HEIGHT}}).Lines().size(), 1u);
    EXPECT_GT(Layout("Incomprehensibilities", {}, {{0, 0}, {100, HEIGHT}}).Lines().size(), 2u);
    // A text needs no more lines in an area of exactly its measured size.
    const Vec2 size = _typesetter.Measure(text, _style, {}, 200);
    // Measuring with a width limit of 200 must agree with the layout. Otherwise an area made from
    // the measured size could wrap the text once more.
    EXPECT_EQ(size, layout.Size());
    EXPECT_EQ(Layout(text, {}, {{0, 0}, size}).Lines().size(), layout.Lines().size());
}

TEST_F(TypesetterTest, LastLineOfCentredTextIsNotASingleWord) {
    const std::string_view text = "Everything of this fits but once.";
    // Leaves room for all words but the last, so filling lines greedily would put "once." alone on
    // the second one.
    const float width = _typesetter.Measure("Everything of this fits but", _style, {}).x;
    const Rect area{{0, 0}, {width, HEIGHT}};
    const TextLayout balanced = Layout(text, {.horizontal = HorizontalAlign::Center}, area);
    ASSERT_EQ(balanced.Lines().size(), 2u);
    EXPECT_GT(balanced.Lines()[1].rect.size.x, width / 3);
    EXPECT_LT(balanced.Size().x, Layout(text, {}, area).Size().x) << "only centred text is balanced";
    // Text that is cut off isn't balanced.
    const TextFlow cut{
        .horizontal = HorizontalAlign::Center, .overflow = TextOverflow::Ellipsis, .maxLines = 1};
    // Balancing would shorten the single line that is left, so it must still fill most of the
    // width.
    EXPECT_GT(Layout(text, cut, area).Size().x, width * 0.8f);
}

TEST_F(TypesetterTest, CutTextStaysInItsArea) {
    const std::string_view text = "A long text that needs several lines to be read";
    // The height of 80 has room for two lines at the default size, which is the count expected
    // with wrapping.
    const Rect room{{0, 100}, {180, 80}};
    for (const bool wrap : {false, true}) {
        for (const auto overflow : {TextOverflow::Ellipsis, TextOverflow::Truncate}) {
            const TextLayout layout = Layout(text, {.wrap = wrap, .overflow = overflow}, room);
            EXPECT_TRUE(layout.IsCut());
            EXPECT_LE(layout.Size().x, room.size.x + 0.01f);
            EXPECT_LE(layout.Size().y, room.size.y);
            EXPECT_EQ(layout.Lines().size(), wrap ? 2u : 1u);
            ExpectInside(DrawnRect(layout), room);
        }
    }
    EXPECT_FALSE(Layout("Short", {.overflow = TextOverflow::Ellipsis}, room).IsCut());
    const std::string_view icons = "<sprite name=\"gem\"><sprite name=\"gem\"><sprite name=\"gem\">";
    _typesetter.SetSpriteLookup([](std::string_view) {
        return std::make_shared<const Sprite>(Sprite{.size = {30, 10}});
    });
    const TextLayout cutIcons =
        Layout(icons, {.overflow = TextOverflow::Ellipsis, .tags = true}, {{0, 0}, {200, 40}});
    EXPECT_TRUE(cutIcons.IsCut());
    EXPECT_EQ(Corners(cutIcons).size(), 4u) << "only the ellipsis is left";
    // Not even the ellipsis has room here, and the text must still be reported as cut.
    EXPECT_TRUE(Layout("Any", {.overflow = TextOverflow::Ellipsis}, {{0, 0}, {1, 1}}).IsCut());
}

TEST_F(TypesetterTest, TrailingSpaceNeedsNoWidth) {
    // On-screen keyboards add a space after each word that they suggest.
    const Vec2 size = _typesetter.Measure("Good evening", _style, {});
    for (const bool wrap : {false, true}) {
        // The area is exactly as wide as the text without its last space. If that space counted,
        // the text would be cut, or made smaller as the minimum size permits, so both are checked.
        const TextLayout layout = Layout("Good evening ", {.wrap = wrap, .minSize = 12}, {{0, 0}, size});
        EXPECT_FALSE(layout.IsCut());
        EXPECT_EQ(layout.FontSize(), _style.size);
        EXPECT_LE(layout.Size().x, size.x + 0.01f);
    }
}

TEST_F(TypesetterTest, ShrinksToTheLargestSizeThatFits) {
    const TextFlow flow{.wrap = false, .minSize = 12};
    // Text that already fits keeps its size and isn't enlarged to fill the area.
    EXPECT_EQ(Layout("Claim", flow).FontSize(), _style.size);
    const Rect button{{0, 0}, {150, 60}};
    const TextLayout layout = Layout("Belohnung holen", flow, button);
    EXPECT_LT(layout.FontSize(), _style.size);
    EXPECT_LE(layout.Size().x, button.size.x + 0.01f);
    TextStyle larger = _style;
    // One unit more must be too wide. This shows that the size found is close to the largest
    // possible and not just any that fits.
    larger.size = layout.FontSize() + 1;
    EXPECT_GT(_typesetter.Measure("Belohnung holen", larger, flow).x, button.size.x);
    // At a width of 20 no permitted size fits, and the size stops at the minimum.
    EXPECT_EQ(Layout("Belohnung holen", flow, {{0, 0}, {20, 60}}).FontSize(), flow.minSize);
    // A word is made smaller rather than split.
    EXPECT_EQ(Layout("Belohnung", {.minSize = 5}, {{0, 0}, {70, 60}}).Lines().size(), 1u);
}

TEST_F(TypesetterTest, ShrinkableTextIsCutIfItStillDoesNotFit) {
    const Rect room{{0, 100}, {150, 40}};
    for (const bool wrap : {false, true}) {
        // The first text is too wide at the minimum size, and the second has five lines, too many
        // for a height of 40. Neither flow names an overflow, yet the text must not leave its
        // area.
        for (const std::string& text : {std::string(500, 'W'), std::string("a\nb\nc\nd\ne")}) {
            const TextLayout layout = Layout(text, {.wrap = wrap, .minSize = 20}, room);
            EXPECT_TRUE(layout.IsCut());
            ExpectInside(DrawnRect(layout), room);
        }
    }
}

TEST_F(TypesetterTest, StackedCombiningMarksHaveALimitedHeight) {
    // The marks stack above or below their letters. With the text in the middle of the area,
    // growth in either direction would be visible.
    for (const auto& [letter, mark] :
         {std::pair("ก", "\u0E47"), {"o", "\u0301"}, {"o", "\u0323"}, {"ب", "\u064E"}}) {
        std::string text(letter);
        for (int i = 0; i < 400; ++i) text += mark;
        EXPECT_LT(DrawnRect(Layout(text, {.vertical = VerticalAlign::Middle})).size.y, 2 * _style.size)
            << letter;
    }
    // Ordinary spelling can need two marks on a letter, so the limit must leave those alone: one
    // quad for the letter and one for each mark.
    EXPECT_EQ(Corners(Layout("ปี้")).size(), 3 * 4u) << "a letter with two marks";
}

TEST_F(TypesetterTest, CaretAtReturnsTheCharacterOfEachCaret) {
    const std::string_view texts[] = {
        "",
        "Hello",
        "e\u0301👍🏽x 👩‍👩‍👧‍👦",
        "first\nsecond\n",
        "wrapped words that go on and on and on",
        "שלום עולם",
        "مرحبا بالعالم",
        "क्षत्रिय 中文",
    };
    for (const std::string_view text : texts) {
        const TextLayout layout = Layout(text, {}, {{0, 0}, {250, HEIGHT}});
        ASSERT_EQ(layout.CharacterCount(), CountCharacters(text));
        // Text with n characters has n + 1 carets, so the end is included. Two carets must not
        // share a place, not even at a wrapped line or after a final line break, or a tap could
        // not tell them apart.
        for (int i = 0; i <= layout.CharacterCount(); ++i) {
            const Rect caret = layout.Caret(i);
            EXPECT_EQ(layout.CaretAt(caret.Center()), i) << text << ' ' << i;
        }
    }
    const TextLayout latin = Layout("ab");
    const TextLayout hebrew = Layout("של");
    EXPECT_LT(latin.Caret(0).position.x, latin.Caret(2).position.x);
    EXPECT_GT(hebrew.Caret(0).position.x, hebrew.Caret(2).position.x);
    // The caret after the line break stands on the empty second line, which is lower and so has
    // the smaller y.
    EXPECT_LT(Layout("a\n").Caret(2).position.y, latin.Caret(0).position.y);
}

TEST_F(TypesetterTest, TapPlacesTheCaretNextToTheTouchedLetter) {
    // Where left-to-right and right-to-left parts meet, characters next to each other on screen
    // can have distant numbers. A tap near either side of a letter must still give the caret
    // before or after that letter.
    for (const std::string_view text : {"thanks משה for all", "hi משה", "דוד 42 שלום", "דוד 42"}) {
        const TextLayout layout = Layout(text);
        const int count = layout.CharacterCount();
        for (int i = 0; i < count; ++i) {
            const Rect letter = layout.RangeRects(i, i + 1).at(0);
            for (const float part : {0.1f, 0.9f}) {
                const int caret = layout.CaretAt(letter.position + letter.size * Vec2{part, 0.5f});
                EXPECT_TRUE(caret == i || caret == i + 1) << text << ' ' << i << ' ' << caret;
            }
        }
        const Rect line = layout.Lines()[0].rect;
        // The first letter sets the direction of the line. In a Hebrew line the text ends at the
        // left, so a tap beyond the left side gives the last caret.
        const bool isHebrew = text.starts_with("ד");
        EXPECT_EQ(layout.CaretAt({line.Min().x - 1, line.Center().y}), isHebrew ? count : 0) << text;
        EXPECT_EQ(layout.CaretAt({line.Max().x + 1, line.Center().y}), isHebrew ? 0 : count) << text;
    }
}

TEST_F(TypesetterTest, LinksAreFoundWhereTheyAreDrawn) {
    const TextLayout layout =
        Layout("See <link=\"shop\">the shop and all its offers</link> <link=\"x\">now</link>", {.tags = true},
               {{0, 0}, {250, HEIGHT}});
    const std::vector<Rect> rects = layout.LinkRects("shop");
    // At a width of 250 the link wraps, and each of its two lines has its own rectangle.
    ASSERT_EQ(rects.size(), 2u);
    for (const Rect& rect : rects) {
        const std::string* const link = layout.LinkAt(rect.Center());
        ASSERT_TRUE(link);
        EXPECT_EQ(*link, "shop");
    }
    EXPECT_EQ(layout.LinkAt({1, HEIGHT - 5}), nullptr);
    EXPECT_TRUE(layout.LinkRects("other").empty());
    // Without the tags option the markup is ordinary text and makes no link.
    EXPECT_TRUE(Layout("<link=\"x\">y</link>").LinkRects("x").empty());
}

TEST_F(TypesetterTest, PaintChangesNeedNoNewLayout) {
    _style.outline = 2;
    const TextLayout layout = Layout("a<color=#FF0000>b</color>🎲", {.tags = true});
    ASSERT_EQ(layout.Runs().size(), 1u);
    const TextPaint paint{.color = {0, 1, 0, 1}, .outlineColor = {0, 0, 1, 1}, .tint = {1, 1, 1, 0.5f}};
    const std::vector<Vertex> corners = Corners(layout, paint);
    // The outlines of both letters come first, so that no outline covers a letter, and the emoji
    // has none. The tag's red replaces the paint colour, and the emoji keeps its own colours under
    // white. The tint halves every alpha: 0.5 * 255 = 127.5, rounded to 128.
    const Color32 expected[] = {
        {0, 0, 255, 128}, {0, 0, 255, 128}, {0, 255, 0, 128}, {255, 0, 0, 128}, {255, 255, 255, 128}};
    ASSERT_EQ(corners.size(), std::size(expected) * 4);
    for (std::size_t i = 0; i < std::size(expected); ++i) EXPECT_EQ(corners[i * 4].color, expected[i]) << i;

    // One visible character still needs two quads, its outline and its letter.
    EXPECT_EQ(Corners(layout, {.visibleCharacters = 1}).size(), 2u * 4);
    EXPECT_TRUE(Corners(layout, {.visibleCharacters = 0}).empty());
}

TEST_F(TypesetterTest, GradientAndEdgeLeaveColouredLettersAndEmojiAlone) {
    _style.edge = 2;
    const TextLayout layout = Layout("a<color=#FF0000>b</color>🎲", {.tags = true});
    const TextPaint paint{
        .color = {0, 1, 0, 1}, .shade = {1, 0, 1, 1}, .edgeColor = {0, 0, 1, 1}, .tint = {1, 1, 1, 0.5f}};
    const std::vector<Vertex> corners = Corners(layout, paint);
    ASSERT_EQ(corners.size(), 5u * 4) << "two edges, two letters and an emoji";
    const auto isPlain = [&](std::size_t quad, Color32 color) {
        return std::ranges::all_of(std::span(corners).subspan(quad * 4, 4),
                                   [&](const Vertex& corner) { return corner.color == color; });
    };
    EXPECT_TRUE(isPlain(0, {0, 0, 255, 128}) && isPlain(1, {0, 0, 255, 128}));
    // Corners 0 and 2 lie diagonally across a quad, so one is at its top and the other at its
    // bottom. Green falls from 1 in the colour to 0 in the shade.
    EXPECT_GT(corners[2 * 4].color.g, corners[2 * 4 + 2].color.g) << "the gradient of the first letter";
    EXPECT_EQ(corners[2 * 4 + 2].color.a, 128);
    EXPECT_TRUE(isPlain(3, {255, 0, 0, 128}));
    EXPECT_TRUE(isPlain(4, {255, 255, 255, 128}));
}

TEST_F(TypesetterTest, LettersAreAlignedToWholePixelsUnlessRotated) {
    const TextLayout layout = Layout("Sharp", {.horizontal = HorizontalAlign::Center});
    Matrix moved = TO_PIXELS;
    moved.origin += {0.3f, 0.4f};
    for (const Vertex& corner : Corners(layout, {}, moved)) {
        EXPECT_EQ(corner.position.x, std::round(corner.position.x));
        EXPECT_EQ(corner.position.y, std::round(corner.position.y));
    }
    // Swaps the axes, so letters no longer stand upright. Rounding would make turned text jump, so
    // the offset of 0.25, which a float holds exactly, must come through unchanged.
    const Matrix turned{{0, 1}, {1, 0}, {0.25f, 0}};
    const float x = Corners(layout, {}, turned)[0].position.x;
    EXPECT_EQ(x - std::floor(x), 0.25f);
}

TEST_F(TypesetterTest, RightToLeftLinesAreAlignedAtTheirRightEnds) {
    const TextLayout layout = Layout("שלום עולם\nשלום");
    // The longer line still starts at 0. Right-to-left text moves the shorter line within the
    // block and not the block within its area.
    EXPECT_EQ(layout.Lines()[0].rect.Min().x, 0);
    EXPECT_NEAR(layout.Lines()[1].rect.Max().x, layout.Lines()[0].rect.Max().x, 0.01f);
}

TEST_F(TypesetterTest, RightToLeftNamesKeepTheirPlaceInASentence) {
    const std::string text = IsolateDirection("שלום") + " 12 points";
    const TextLayout layout = Layout(text, {.tags = true});
    // The opening isolate, four letters, the closing isolate and a space come before the first
    // digit, which makes 7. Caret 1 is at the right end of the name. Without the isolation the
    // Hebrew letters would set the direction, and the number would stand to the left of the name.
    const int digits = 7;
    EXPECT_GT(layout.Caret(digits).position.x, layout.Caret(1).position.x);
}

TEST(FontBook, FindsFontsForSharedAndDecorativeSigns) {
    FontBook fonts(FontBook::SystemFolders());
    for (const char16_t sign : u"؟،।、€༺༒߷⠿") {
        // The loop also visits the zero that ends the literal, which isn't a sign to look for.
        if (sign == 0) break;
        EXPECT_TRUE(fonts.For(fonts.Find("regular", false), {&sign, 1})->Has(sign)) << std::hex << int(sign);
    }
}

TEST_F(TypesetterTest, DamagedTextIsStillLaidOut) {
    // Holds invalid and cut-off UTF-8, an encoded surrogate, control characters, direction marks
    // without text and a combining mark without a letter. The zero byte needs an explicit length.
    const std::string_view texts[] = {"\xFF\xFE",
                                      "\xE4\xB8",
                                      "a\xF0\x9F",
                                      "\xED\xA0\x80",
                                      std::string_view("\0\x01\x7F", 3),
                                      "\u202E\u2066\u200D\uFE0F",
                                      "لا\u200C",
                                      "\u0301"};
    for (const std::string_view text : texts) {
        for (const bool tags : {false, true}) {
            const TextLayout layout =
                Layout(text, {.overflow = TextOverflow::Ellipsis, .tags = tags}, {{0, 0}, {5, 5}});
            // The area of 5 by 5 is too small for text of normal size. Characters that are cut
            // away still count, so carets keep matching the text.
            EXPECT_EQ(layout.CharacterCount(), CountCharacters(text));
        }
    }
}

TEST_F(TypesetterTest, MissingFontIsReportedOnceAndTextIsStillDrawn) {
    std::vector<std::string> errors;
    // Added before the typesetter exists, so messages from its construction are caught too.
    const int listener =
        log::AddMainThreadListener([&](const log::Message& message) { errors.push_back(message.text); });
    Typesetter latinOnly(_pages, {"/usr/share/fonts/truetype/lato"});
    for (int i = 0; i < 2; ++i) {
        const TextLayout layout = latinOnly.Layout("ab ไทย", _style, {}, AREA, 1);
        // Two Latin and three Thai characters need at least five quads, so letters without a font
        // still get something to draw.
        EXPECT_GE(Corners(layout).size(), 5u * 4);
    }
    EXPECT_EQ(
        std::ranges::count_if(
            errors, [](const std::string& error) { return error.find("NotoSansThai") != std::string::npos; }),
        1);
    Typesetter none(_pages, {});
    // Without a single font there is nothing to draw, and even the ellipsis must be left out
    // without failing.
    EXPECT_TRUE(none.Layout("text", _style, {.overflow = TextOverflow::Ellipsis}, AREA, 1).Runs().empty());
    // The listener refers to a local list, so it must be gone before this function returns.
    log::RemoveListener(listener);
}

}  // namespace
}  // namespace engine
