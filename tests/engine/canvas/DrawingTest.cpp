/*
 * Tests what the canvas draws by reading pixels back. A test sets up some graphics, calls `Draw`
 * to run a frame and keep its picture, and looks up points with `At`, in scene units from the
 * middle of the screen. `At` reads the kept picture, so a change to a node can be checked only
 * after another `Draw`. The points are chosen where a wrong order, clip, mask or alpha would give
 * a different colour. The test with random changes compares whole pictures instead: one as drawn
 * after the changes, and one drawn after all graphics have been marked as dirty.
 */
#include <random>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/ClipRect.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/RawImage.h"
#include "tests/engine/canvas/CanvasFixture.h"

namespace engine {
namespace {

constexpr Color RED{1, 0, 0};
constexpr Color GREEN{0, 1, 0};
constexpr Color BLUE{0, 0, 1};
constexpr Color WHITE{1, 1, 1};
// What a point shows when nothing is drawn there, since the fixture clears the display to black in
// each frame.
constexpr Color32 BLACK{0, 0, 0};

Color32 Seen(const Color& color) {
    return Color32(color);
}

using DrawingTest = CanvasFixture;

TEST_F(DrawingTest, DrawsSiblingsInOrderAndParentsBehindTheirChildren) {
    Image& parent = AddArea(canvas, {0, 0}, {100, 100}, RED);
    AddArea(parent.Owner(), {0, 0}, {50, 50}, GREEN);
    // Covers x from 30 to 70, while the parent ends at 50. So 40 lies on both and shows which is
    // in front, and 60 lies on this one only.
    Image& second = AddArea(canvas, {50, 0}, {40, 40}, BLUE);
    Draw();
    EXPECT_EQ(At({-40, 0}), Seen(RED));
    EXPECT_EQ(At({0, 0}), Seen(GREEN));
    EXPECT_EQ(At({40, 0}), Seen(BLUE));

    second.Owner().SetSiblingIndex(0);
    Draw();
    EXPECT_EQ(At({40, 0}), Seen(RED));
    EXPECT_EQ(At({60, 0}), Seen(BLUE));

    // The child disappears with its parent, so the middle turns black and not green.
    parent.Owner().SetActive(false);
    Draw();
    EXPECT_EQ(At({0, 0}), BLACK);
    Destroy(second.Owner());
    Draw();
    EXPECT_EQ(At({60, 0}), BLACK);
}

TEST_F(DrawingTest, OverrideSortingMovesNestedCanvasToFrontOrBack) {
    Image& list = AddArea(canvas, {0, 0}, {200, 100}, RED);
    list.Owner().Add<ClipRect>();
    // Covers y from 0 to 100, but the clip of the list ends at 50. So 20 is inside the clip and 80
    // is outside. The blue area covers both points and hides the entry until it is lifted.
    Image& entry = AddArea(list.Owner(), {0, 50}, {100, 100}, GREEN);
    AddArea(canvas, {0, 0}, {300, 300}, BLUE);
    Draw();
    EXPECT_EQ(At({0, 20}), Seen(BLUE));

    Canvas& lift = entry.Owner().Add<Canvas>();
    lift.SetSortingOrder(1);
    Draw();
    EXPECT_EQ(At({0, 20}), Seen(BLUE)) << "the order counts only with OverrideSorting";

    lift.SetOverrideSorting(true);
    Draw();
    EXPECT_EQ(At({0, 20}), Seen(GREEN));
    EXPECT_EQ(At({0, 80}), Seen(GREEN)) << "the clip no longer applies";

    // A negative order puts the entry behind the whole root canvas, not just behind the blue area.
    lift.SetSortingOrder(-1);
    Draw();
    EXPECT_EQ(At({0, 20}), Seen(BLUE));
    lift.SetSortingLayerName("UI");
    Draw();
    EXPECT_EQ(At({0, 20}), Seen(GREEN)) << "the layer counts before the order";

    Destroy(lift);
    Draw();
    EXPECT_EQ(At({0, 20}), Seen(BLUE));
}

TEST_F(DrawingTest, GroupAlphaFadesNodesBelow) {
    Image& outer = AddArea(canvas, {0, 0}, {100, 100}, WHITE);
    Image& inner = AddArea(canvas, {0, 0}, {100, 100}, WHITE);
    inner.Owner().SetParent(&outer.Owner());
    // Set after the change of parent, so that the position is relative to `outer` and the two
    // areas lie side by side without overlap.
    inner.Owner().SetAnchoredPosition({100, 0});
    CanvasGroup& group = outer.Owner().Add<CanvasGroup>();
    group.SetAlpha(0.5f);
    CanvasGroup& innerGroup = inner.Owner().Add<CanvasGroup>();
    innerGroup.SetAlpha(0.5f);
    Draw();
    // One group leaves 255 * 0.5 = 127.5. The alphas of nested groups are multiplied, so the inner
    // area gets 255 * 0.25 = 63.75. The tolerance of 1 allows for rounding.
    EXPECT_NEAR(At({0, 0}).r, 128, 1);
    EXPECT_NEAR(At({100, 0}).r, 64, 1);

    innerGroup.SetIgnoresParentGroups(true);
    Draw();
    EXPECT_NEAR(At({100, 0}).r, 128, 1);
    // Even an alpha of 0 doesn't hide the inner area, because its group ignores those above it.
    group.SetAlpha(0);
    Draw();
    EXPECT_EQ(At({0, 0}), BLACK);
    EXPECT_NEAR(At({100, 0}).r, 128, 1);
    group.SetEnabled(false);
    Draw();
    EXPECT_EQ(At({0, 0}), Seen(WHITE));
}

TEST_F(DrawingTest, NestedClipRectsShowOnlyTheirIntersection) {
    Image& view = AddArea(canvas, {0, 0}, {100, 100}, RED);
    view.Owner().Add<ClipRect>();
    Node& inner = view.Owner().AddChild("inner");
    // Narrower but taller than the outer clip, so each clip limits one direction: x to ±30 by this
    // one and y to ±50 by the outer one. The points below lie half a unit to either side of these
    // limits.
    inner.SetSizeDelta({60, 200});
    inner.Add<ClipRect>();
    Image& content = AddArea(inner, {0, 0}, {400, 400}, GREEN);
    AddArea(canvas, {100, 0}, {20, 20}, BLUE);
    Draw();
    EXPECT_EQ(At({-29.5f, 49.5f}), Seen(GREEN));
    EXPECT_EQ(At({-30.5f, 49.5f}), Seen(RED));
    EXPECT_EQ(At({-29.5f, 50.5f}), BLACK);
    EXPECT_EQ(At({100, 0}), Seen(BLUE)) << "later siblings aren't clipped";

    // The left side of the content is now at 210 - 200 = 10, within both clips, so its own edge
    // shows and not that of a clip.
    content.Owner().SetAnchoredPosition({210, 0});
    Draw();
    EXPECT_EQ(At({9.5f, 0}), Seen(RED));
    EXPECT_EQ(At({10.5f, 0}), Seen(GREEN));
}

TEST_F(DrawingTest, MaskCutsContentToShapeOfItsPicture) {
    // The picture is opaque only in its left half.
    Pixels half(2, 1, {255, 255, 255});
    // Both pixels are white and differ only in alpha, so the cut can come only from the alpha of
    // the picture.
    half.At(1, 0) = {255, 255, 255, 0};
    Image& shape = AddArea(canvas, {0, 0}, {100, 100}, RED);
    const TextureRegion region = pages.Add(half);
    shape.SetSprite(std::make_shared<Sprite>(Sprite{"half", MakePicture(region), {2, 1}}));
    Mask& mask = shape.Owner().Add<Mask>();
    mask.SetShowsShape(false);
    // Larger than the shape on all sides, so the points at 40 and -60 would be green without the
    // mask: the first is in the transparent half, the second beyond the rectangle.
    Image& content = AddArea(shape.Owner(), {0, 0}, {300, 300}, GREEN);
    AddArea(canvas, {0, 100}, {20, 20}, BLUE);
    Draw();
    EXPECT_EQ(At({-40, 0}), Seen(GREEN));
    EXPECT_EQ(At({40, 0}), BLACK);
    EXPECT_EQ(At({-60, 0}), BLACK);
    EXPECT_EQ(At({0, 100}), Seen(BLUE));

    // Half-transparent white over the red shape keeps red at 255 and raises green to about 128,
    // which proves that the shape is drawn below the content.
    content.SetColor(WHITE.WithAlpha(0.5f));
    mask.SetShowsShape(true);
    Draw();
    EXPECT_EQ(At({40, 0}), BLACK);
    EXPECT_NEAR(At({-40, 0}).r, 255, 1);
    EXPECT_NEAR(At({-40, 0}).g, 128, 1);

    shape.Owner().SetAnchoredPosition({0, -100});
    Draw();
    EXPECT_EQ(At({-40, 0}), BLACK);
    EXPECT_NEAR(At({-40, -100}).g, 128, 1) << "the picture has moved with its mask";
    // Without the mask, the content shows beyond the shape again: it reaches 150 to each side, the
    // shape only 50.
    mask.SetEnabled(false);
    Draw();
    EXPECT_NEAR(At({100, -100}).g, 128, 1);
}

// An image that asks to be drawn where the mask above it is not, instead of where it is.
class Cover : public Image {
public:
    bool ShowsOutsideMask() const override { return true; }
};

TEST_F(DrawingTest, GraphicShownOutsideMaskHasHoleWhereMaskIs) {
    AddArea(canvas, {0, 0}, {640, 1136}, RED);
    Image& hole = AddArea(canvas, {0, 0}, {100, 100}, WHITE);
    // The shape itself stays hidden, so the red background is visible through the hole.
    hole.Owner().Add<Mask>().SetShowsShape(false);
    Node& cover = hole.Owner().AddChild("cover");
    cover.SetSizeDelta({600, 600});
    cover.Add<Cover>().SetColor(BLUE);
    AddArea(hole.Owner(), {0, 0}, {20, 20}, GREEN);
    Draw();
    EXPECT_EQ(At({30, 30}), Seen(RED));
    EXPECT_EQ(At({60, 0}), Seen(BLUE));
    EXPECT_EQ(At({310, 0}), Seen(RED));
    EXPECT_EQ(At({0, 0}), Seen(GREEN)) << "other graphics below the mask are cut as usual";

    // The cover moves along as a child, but still reaches from -200 to 400. The hole is now
    // between 50 and 150, so 30 is covered and 130 is open.
    hole.Owner().SetAnchoredPosition({100, 0});
    Draw();
    EXPECT_EQ(At({30, 30}), Seen(BLUE));
    EXPECT_EQ(At({130, 30}), Seen(RED));
}

/// Shows a sprite with four colours: red at the upper left, green below it, blue at the upper right, white
/// below that.
class ImageTest : public CanvasFixture {
protected:
    ImageTest() {
        Pixels pixels(20, 20, Seen(RED));
        // Row 0 of the pixels is at the top, so `y < 10` is the upper half. The colours change in
        // the middle, and the border of 5 pixels lies entirely within the outer colours.
        for (int y = 0; y < 20; ++y)
            for (int x = 0; x < 20; ++x)
                pixels.At(x, y) = Seen(x < 10 ? (y < 10 ? RED : GREEN) : (y < 10 ? BLUE : WHITE));
        const TextureRegion region = pages.Add(pixels);
        sprite = std::make_shared<Sprite>(Sprite{"colours", MakePicture(region), {20, 20}, {5, 5, 5, 5}});
        image.SetSprite(sprite);
    }

    SpritePtr sprite;
    Image& image = AddArea(canvas, {0, 0}, {100, 60}, WHITE);
};

TEST_F(ImageTest, ImageTypeDecidesHowRectangleIsFilled) {
    struct Case {
        const char* name;
        std::function<void(Image&)> setUp;
        std::vector<std::pair<Vec2, Color32>> seen;
    };
    // The area covers ±50 by ±30. Keeping the proportions of the square sprite leaves 60 x 60, so
    // -32 is empty and -28 is red. Tiles are 20 units wide and start at the lower left: -25 is 25
    // units from the left side, 5 into the second tile, and so in its left half. Mirrored copies
    // are 100 wide: 145 is reflected at 50 to -45, and 155 lies in the next copy, which is the
    // right way round again.
    const Case cases[] = {
        {"simple", [](Image&) {}, {{{-45, 25}, Seen(RED)}, {{-5, 25}, Seen(RED)}, {{45, -25}, Seen(WHITE)}}},
        {"keeping its proportions",
         [](Image& i) { i.SetPreservesAspect(true); },
         {{{-32, 0}, BLACK}, {{-28, 25}, Seen(RED)}, {{28, 25}, Seen(BLUE)}}},
        {"sliced",
         [](Image& i) { i.SetType(ImageType::Sliced); },
         {{{-49, 29}, Seen(RED)}, {{49, 29}, Seen(BLUE)}, {{-49, -29}, Seen(GREEN)}, {{-20, 10}, Seen(RED)}}},
        {"only the frame",
         [](Image& i) {
             i.SetType(ImageType::Sliced);
             // Leaves only the border, 5 units wide: -46 is on it and -44 is already in the open
             // centre.
             i.SetFillsCenter(false);
         },
         {{{-20, 10}, BLACK}, {{-46, 10}, Seen(RED)}, {{-44, 10}, BLACK}, {{20, -29}, Seen(WHITE)}}},
        {"tiled",
         [](Image& i) { i.SetType(ImageType::Tiled); },
         {{{-45, -25}, Seen(GREEN)},
          {{-25, -25}, Seen(GREEN)},
          {{-35, -15}, Seen(BLUE)},
          {{45, 25}, Seen(BLUE)}}},
        {"mirrored beyond its sides",
         [](Image& i) { i.SetType(ImageType::Mirrored); },
         {{{-45, 25}, Seen(RED)},
          {{-55, 25}, Seen(RED)},
          {{-145, -25}, Seen(WHITE)},
          {{55, 25}, Seen(BLUE)},
          {{145, -25}, Seen(GREEN)},
          {{155, -25}, Seen(GREEN)},
          {{-245, 25}, Seen(RED)},
          {{0, 35}, BLACK}}},
        {"filled from the right",
         [](Image& i) {
             i.SetType(ImageType::Filled);
             i.SetFillOrigin(FillOrigin::Right);
             // A quarter of 100 units, from 25 to the right side at 50.
             i.SetFillAmount(0.25f);
         },
         {{{24, 25}, BLACK}, {{26, 25}, Seen(BLUE)}}},
        {"filled from the bottom",
         [](Image& i) {
             i.SetType(ImageType::Filled);
             i.SetFillMethod(FillMethod::Vertical);
             // A quarter of 60 units, from -30 to -15. No origin is set, so this also checks that
             // a vertical fill starts at the bottom by default.
             i.SetFillAmount(0.25f);
         },
         {{{-40, -16}, Seen(GREEN)}, {{-40, -14}, BLACK}}},
        {"a quarter turn from the top",
         [](Image& i) {
             i.SetType(ImageType::Filled);
             i.SetFillMethod(FillMethod::Radial);
             i.SetFillOrigin(FillOrigin::Top);
             // The turn goes clockwise, so the first quarter from the top is the upper right.
             i.SetFillAmount(0.25f);
         },
         {{{40, 25}, Seen(BLUE)}, {{40, -25}, BLACK}, {{-40, 25}, BLACK}}},
        {"more than full",
         [](Image& i) {
             i.SetType(ImageType::Filled);
             i.SetFillMethod(FillMethod::Radial);
             // An amount above 1 has to look the same as a full image.
             i.SetFillAmount(1.5f);
         },
         {{{-45, 25}, Seen(RED)}, {{45, -25}, Seen(WHITE)}}},
    };
    // The image of the fixture would lie behind those of the cases and show through where they
    // should be empty.
    Destroy(image.Owner());
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Image& fresh = AddArea(canvas, {0, 0}, {100, 60}, WHITE);
        fresh.SetSprite(sprite);
        c.setUp(fresh);
        Draw();
        for (const auto& [point, color] : c.seen) EXPECT_EQ(At(point), color) << point.x << ' ' << point.y;
        Destroy(fresh.Owner());
    }
}

TEST_F(ImageTest, RawImageShowsPartOfTexture) {
    Destroy(image.Owner());
    Pixels pixels(2, 2, Seen(RED));
    // Row 1 is the lower one, so green is at the lower left.
    pixels.At(0, 1) = Seen(GREEN);
    Node& node = canvas.AddChild("raw");
    node.SetSizeDelta({100, 100});
    RawImage& raw = node.Add<RawImage>();
    raw.SetTexture(display.CreateTexture(pixels, "texture"));
    Draw();
    EXPECT_EQ(At({-45, -45}), Seen(GREEN));
    EXPECT_EQ(At({-45, 45}), Seen(RED));
    // Selects the right half of the texture, where both pixels are red.
    raw.SetUvRect({{0.5f, 0}, {0.5f, 1}});
    Draw();
    EXPECT_EQ(At({45, -45}), Seen(RED));
}

/// Changes nodes at random. Each frame must look the same as if everything had been built again.
TEST_F(DrawingTest, RandomChangesLookTheSameAsFullRebuild) {
    // A quarter of the initial size in each direction. This leaves 45,440 pixels instead of
    // 727,040 to read and compare for each of the two pictures of a frame.
    display.Resize(160, 284);
    // The fixed seed repeats the same random numbers in each run, so a failure at some frame can
    // be reproduced.
    std::mt19937 random(7);
    const auto pick = [&](int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); };
    const auto number = [&](float low, float high) {
        return std::uniform_real_distribution<float>(low, high)(random);
    };

    std::vector<Node*> nodes{&canvas};
    for (int i = 0; i < 60; ++i) {
        // Only the first eight nodes become parents. The components added below put at least one
        // group, clip, mask and nested canvas among them, so these have nodes below them to
        // affect.
        Node& parent =
            *nodes[static_cast<std::size_t>(pick(std::min<int>(8, static_cast<int>(nodes.size()))))];
        const Color color{number(0, 1), number(0, 1), number(0, 1), number(0.3f, 1)};
        Node& node =
            AddArea(parent, {number(-200, 200), number(-300, 300)}, {number(20, 300), number(20, 300)}, color)
                .Owner();
        if (i % 7 == 1) node.Add<CanvasGroup>();
        if (i % 3 == 2) node.Add<ClipRect>();
        if (i % 7 == 3) node.Add<Mask>();
        if (i % 20 == 4) node.Add<Canvas>();
        nodes.push_back(&node);
    }
    // Each entry changes one property. Those for optional components do nothing if the node lacks
    // one, but others use the `Image` unchecked, which is why the root canvas must never be
    // picked.
    const std::function<void(Node&)> changes[] = {
        [&](Node& n) {
            n.SetAnchoredPosition({number(-300, 300), number(-600, 600)});
        },
        [&](Node& n) {
            n.SetSizeDelta({number(0, 200), number(0, 200)});
        },
        [&](Node& n) {
            n.SetPivot({number(-2, 2), 0.5f});
        },
        [&](Node& n) { n.SetLocalRotation(static_cast<float>(pick(3)) * 30); },
        [&](Node& n) { n.Get<Image>()->SetAlpha(static_cast<float>(pick(3)) / 2); },
        [&](Node& n) { n.Get<Image>()->SetType(static_cast<ImageType>(pick(4))); },
        [&](Node& n) { n.SetActive(!n.IsActiveSelf()); },
        [&](Node& n) { n.SetSiblingIndex(pick(5)); },
        [&](Node& n) {
            if (auto* group = n.Get<CanvasGroup>()) group->SetAlpha(static_cast<float>(pick(3)) / 2);
        },
        [&](Node& n) {
            if (auto* clip = n.Get<ClipRect>()) clip->SetEnabled(!clip->IsEnabled());
        },
        [&](Node& n) {
            if (auto* mask = n.Get<Mask>()) mask->SetEnabled(!mask->IsEnabled());
        },
        [&](Node& n) {
            if (auto* lift = n.Get<Canvas>()) lift->SetOverrideSorting(!lift->OverrideSorting());
        }};
    for (int frame = 0; frame < 400; ++frame) {
        // Makes one or two changes. Index 0, the canvas, is left out, and half of the picks are
        // among the first eight areas, since changes to parents affect the most.
        for (int i = pick(2); i >= 0; --i)
            changes[pick(static_cast<int>(std::size(changes)))](
                *nodes[static_cast<std::size_t>(1 + pick(pick(2) ? 8 : 60))]);
        Draw();
        // Keeps the picture of the normal frame, which may reuse earlier work, for comparison with
        // the one drawn below.
        const Pixels kept = picture;
        for (Mask* mask : engine.GetScene().FindAll<Mask>(true)) {
            if (!mask->IsEnabled()) continue;
            // Turning a mask off and on makes it set itself up again; marking the graphics as
            // dirty does the rest.
            mask->SetEnabled(false);
            mask->SetEnabled(true);
        }
        for (Graphic* graphic : engine.GetScene().FindAll<Graphic>(true)) graphic->SetDirty();
        // Drawing directly through the stage skips the step of the engine that clears the display,
        // so it has to be cleared here. Nothing else in the scene advances between the two
        // pictures.
        display.Clear({0, 0, 0, 1});
        stage.Draw();
        // Stops at the first difference, so the reported frame is the one whose changes caused it.
        ASSERT_EQ(kept.data, display.Read().data) << "frame " << frame;
    }
}

}  // namespace
}  // namespace engine
