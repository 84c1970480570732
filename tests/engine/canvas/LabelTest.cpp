/*
 * Checks how a text label lays out, sizes and draws its text. The fixture puts one label in the
 * middle of a 640 by 1136 picture, and the tests either ask the label for its layout or count and
 * compare pixels of the rendered picture. A change to the label shows up in its size and in the
 * picture after the driver has stepped, so the tests step before they look. Layout coordinates go
 * up from the label's middle, while picture rows go down.
 */
#include "engine/canvas/Label.h"

#include <gtest/gtest.h>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/ContentFitter.h"
#include "engine/render/View.h"
#include "tests/driver/Driver.h"

namespace engine {
namespace {

/// The middle of the label in the picture, in pixels from the upper-left corner.
constexpr Vec2 MIDDLE{320, 568};

class LabelTest : public testing::Test {
protected:
    // The label is centred on MIDDLE, so with this size it covers 170 to 470 across and 468 to 668
    // down in the picture.
    LabelTest() {
        label.Owner().SetSizeDelta({300, 200});
        driver.Step();
    }

    /// Returns the rectangle that contains the visible letters, in pixels from the picture's upper-left
    /// corner.
    Rect TextBounds() {
        driver.Step();
        const Pixels picture = driver.Picture();
        // Starts with an impossible rectangle that the first bright pixel replaces. If none is
        // found, max stays at -1 and the result is an empty rectangle.
        Vec2 min{1e6f, 1e6f};
        Vec2 max{-1, -1};
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x)
                if (picture.At(x, y).r > 100) {
                    min = {std::min(min.x, static_cast<float>(x)), std::min(min.y, static_cast<float>(y))};
                    // Adds 1 because the right and lower sides lie behind the last pixel. A single
                    // pixel at x = 10 gives 10 to 11.
                    max = {std::max(max.x, static_cast<float>(x + 1)),
                           std::max(max.y, static_cast<float>(y + 1))};
                }
        return max.x < 0 ? Rect() : Rect::FromMinMax(min, max);
    }

    Driver driver{{.width = 640, .height = 1136}};
    Node& canvas = driver.GetScene().Create("Canvas");
    // The comma expression adds the Canvas before the label is created, so the label is below a
    // canvas from the start.
    Label& label = (canvas.Add<Canvas>(), canvas.AddChild("Label").Add<Label>());
};

// The address of the line array stands for the layout: as long as it is the same, the text hasn't
// been laid out again. Colour, alpha, visible characters, position and scale must not cause a new
// layout, but a new width must.
TEST_F(LabelTest, KeepsLayoutUntilRectangleIsResized) {
    label.SetText("Guild battle");
    driver.Step();
    const TextLayout::Line* const lines = label.GetLayout().Lines().data();
    label.SetColor({1, 0, 0, 1});
    label.SetAlpha(0.5f);
    label.SetVisibleCharacters(3);
    label.Owner().SetAnchoredPosition({40, 60});
    label.Owner().SetLocalScale(1.1f);
    driver.Step();
    EXPECT_EQ(label.GetLayout().Lines().data(), lines);
    label.Owner().SetSize(0, 200);
    driver.Step();
    EXPECT_NE(label.GetLayout().Lines().data(), lines);
}

// The fitter gives the label exactly the width that it asks for. If that were a little too small,
// the last word would wrap and the number of lines would be too high.
TEST_F(LabelTest, ContentFitterResizesLabelToItsText) {
    auto& fitter = label.Owner().Add<ContentFitter>();
    fitter.SetWidth(ContentFitter::Fit::Preferred);
    fitter.SetHeight(ContentFitter::Fit::Preferred);
    for (const char* text : {"Guild", "A longer line, with more in it", "W", "fi AV To", "two\nlines"}) {
        label.SetText(text);
        driver.Step();
        EXPECT_EQ(label.GetLayout().Lines().size(), text == std::string("two\nlines") ? 2u : 1u)
            << text << ": the width it asked for is enough";
        EXPECT_NEAR(label.RenderedSize().y, label.Owner().Size().y, 0.01f) << text;
    }
    // The last text of the loop has two lines, so half of the height is one line. At a width of
    // 120 the next text needs at least three.
    const float line = label.Owner().Size().y / 2;
    fitter.SetWidth(ContentFitter::Fit::None);
    label.Owner().SetSize(0, 120);
    label.SetText("The height follows from the width");
    label.SetVisibleCharacters(0);
    driver.Step();
    EXPECT_GE(label.Owner().Size().y, 3 * line - 1) << "hidden characters count too";
    EXPECT_NEAR(label.RenderedSize().y, label.Owner().Size().y, 0.01f);
}

// Without rich text the tags are ordinary characters and all of them count. With it, "Ask Alex
// now" remains, which has 12.
TEST_F(LabelTest, InterpretsTagsOnlyWhenRich) {
    const std::string text = "Ask <link=\"hero\">Alex</link> now";
    label.SetText(text);
    EXPECT_EQ(label.GetLayout().CharacterCount(), static_cast<int>(text.size()));
    label.SetRich(true);
    driver.Step();
    EXPECT_EQ(label.GetLayout().CharacterCount(), 12);

    // Moves the label away from the middle, so that LinkAt finds the link only if it takes the
    // label's position into account.
    label.Owner().SetAnchoredPosition({100, -50});
    const std::vector<Rect> link = label.GetLayout().LinkRects("hero");
    ASSERT_EQ(link.size(), 1u);
    const Vec2 middle = View::Main().ToScreen(label.Owner().ToWorld().Point(link[0].Center()));
    ASSERT_TRUE(label.LinkAt(middle));
    EXPECT_EQ(*label.LinkAt(middle), "hero");
    EXPECT_FALSE(label.LinkAt(middle + Vec2{0, 60}));
}

TEST_F(LabelTest, DrawsTextAtItsAlignment) {
    EXPECT_TRUE(TextBounds().IsEmpty());
    label.SetText("HHH");
    // The label's upper-left corner is at (170, 468) in the picture.
    const std::pair<Align, Vec2> cases[] = {
        {Align::TopLeft, {170, 468}}, {Align::Center, {320, 568}}, {Align::BottomRight, {470, 668}}};
    for (const auto& [align, place] : cases) {
        label.SetTextAlign(align);
        const Rect ink = TextBounds();
        // Picks the point of the letters that must touch the given place, such as the right and
        // lower sides for BottomRight. The vertical tolerance is larger because a line is taller
        // than its letters.
        const Vec2 before = FractionBefore(align);
        EXPECT_NEAR(ink.position.x + ink.size.x * before.x, place.x, 4) << EnumName(align);
        EXPECT_NEAR(ink.position.y + ink.size.y * before.y, place.y, 12) << EnumName(align);
    }
    const float whole = TextBounds().size.x;
    label.SetVisibleCharacters(1);
    EXPECT_LT(TextBounds().size.x, whole / 2);
    label.SetAlpha(0);
    EXPECT_TRUE(TextBounds().IsEmpty());
}

// The colour fades over the height of the line, not of each letter, so tall, low and accented
// letters must agree in every row. Green goes from 255 * 0.8 = 204 at the top to a quarter of
// that, 51, at the bottom, and is 127.5 halfway.
TEST_F(LabelTest, GradientIsTheSameForAllLettersOfALine) {
    label.SetStyle({.face = "black", .size = 70, .color = {1, 0.8f, 0, 1}, .shade = {1, 0.25f, 1, 1}});
    label.SetText("Hp.\n'Åg");
    driver.Step();
    const Pixels picture = driver.Picture();
    for (const TextLayout::Line& line : label.GetLayout().Lines()) {
        int letterPixels = 0;
        const float top = MIDDLE.y - line.rect.Max().y;
        for (int y = static_cast<int>(top); y < static_cast<int>(top + line.rect.size.y); ++y) {
            const float depth = (static_cast<float>(y) + 0.5f - top) / line.rect.size.y;
            for (int x = 0; x < picture.width; ++x) {
                // Both ends of the gradient have full red, so less red means a pixel at the rim of
                // a letter that is blended with the background.
                if (picture.At(x, y).r < 255) continue;
                ++letterPixels;
                ASSERT_NEAR(picture.At(x, y).g, 255 * 0.8f * (1 - 0.75f * depth), 4) << x << ' ' << y;
            }
        }
        // Makes sure that the loop has really compared pixels in this line.
        EXPECT_GT(letterPixels, 1000);
    }
}

TEST_F(LabelTest, EdgeIsBetweenTheLettersAndTheirOutline) {
    const Color white;
    const Color red{1, 0, 0, 1};
    const Color green{0, 1, 0, 1};
    const Color blue{0, 0, 1, 1};
    // Returns how many pixels of each colour follow each other in the middle of the letter, from top to
    // bottom.
    const auto stripes = [&](const LabelStyle& style) {
        label.SetStyle(style);
        driver.Step();
        const Pixels picture = driver.Picture();
        std::vector<std::pair<Color, int>> found;
        for (int y = 0; y < picture.height; ++y) {
            const auto pixel = static_cast<Color>(picture.At(static_cast<int>(MIDDLE.x), y));
            // Blended pixels between two stripes match none of the colours and are skipped, which
            // is why the lengths below may be off by 1.
            if (pixel != white && pixel != red && pixel != green && pixel != blue) continue;
            if (found.empty() || found.back().first != pixel) found.emplace_back(pixel, 0);
            ++found.back().second;
        }
        return found;
    };
    label.SetText("I");
    label.SetTextAlign(Align::Center);
    LabelStyle style{.face = "black", .size = 100, .outline = 4, .outlineColor = green};
    const auto plain = stripes(style);
    ASSERT_EQ(plain.size(), 3u);
    style.edge = 8;
    style.edgeColor = red;
    style.shadow = 12;
    style.shadowColor = blue;
    const auto thick = stripes(style);
    ASSERT_EQ(thick.size(), 4u);
    // Above the letter nothing changes. Below it the edge of 8 hides the outline of 4, so red
    // follows white directly. Outline and shadow together reach 4 + 12 = 16 down, and the edge
    // covers 8 of that, which leaves 8 blue.
    const std::pair<Color, int> expected[] = {plain[0], plain[1], {red, 8}, {blue, 8}};
    for (std::size_t i = 0; i < thick.size(); ++i) {
        EXPECT_EQ(thick[i].first, expected[i].first) << i;
        EXPECT_NEAR(thick[i].second, expected[i].second, 1) << i;
    }
}

}  // namespace
}  // namespace engine
