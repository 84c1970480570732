/*
 * Tests drawing, textures, targets and window changes on a display that keeps its pixels in
 * memory. The tests clear it, draw quads in pixel coordinates from the upper-left corner, and
 * compare single pixels from Read with colours worked out by hand, give or take 2 per channel.
 * Several of them change or drop a texture between drawing and reading, because earlier drawing
 * must keep the look it had when it was requested.
 */
#include "engine/render/Display.h"

#include <gtest/gtest.h>

#include <thread>

#include "tests/engine/render/Drawing.h"

namespace engine {
namespace {

constexpr Color32 FULL_RED{255, 0, 0};
constexpr Color32 WHITE{255, 255, 255};

TEST(DisplayTest, DrawsColoursPicturesAndClips) {
    Display display(InMemory(40, 30));
    display.Clear({0, 0, 1, 1});
    // Half-transparent red over blue: 255 x 128 / 255 = 128 red and 255 x 127 / 255 = 127 blue
    // remain at (5, 5).
    DrawQuad(display, nullptr, {0, 0}, {10, 10}, {255, 0, 0, 128});

    Pixels picture(2, 2, {0, 200, 0});
    picture.At(0, 1) = {200, 200, 200};
    const TexturePtr texture = display.CreateTexture(picture, "picture");
    // Vertex colours multiply the picture. Green becomes 200 x 128 / 255 = 100, so the upper row
    // shows (0, 100, 0) and the changed pixel in the lower row (200, 100, 200).
    DrawQuad(display, texture.get(), {10, 0}, {12, 2}, {255, 128, 255});

    // Covers x from 20 to 24 and y from 10 to 14. The pixels checked at (19, 10) and (20, 15) lie
    // just outside and must stay blue.
    const PixelRect clip{20, 10, 5, 5};
    display.SetClip(&clip);
    DrawQuad(display, nullptr, {0, 0}, {40, 30}, FULL_RED);
    // An empty clip hides everything, whereas a null pointer removes the clip. If the two were
    // confused, this white quad would cover the whole display.
    const PixelRect nothing{};
    display.SetClip(&nothing);
    DrawQuad(display, nullptr, {0, 0}, {40, 30}, WHITE);
    display.SetClip(nullptr);
    DrawQuad(display, nullptr, {39, 29}, {40, 30}, WHITE);

    const Pixels seen = display.Read();
    ASSERT_EQ(seen.width, 40);
    ASSERT_EQ(seen.height, 30);
    EXPECT_PRED2(IsNear, seen.At(5, 5), Color32(128, 0, 127));
    EXPECT_PRED2(IsNear, seen.At(10, 0), Color32(0, 100, 0));
    EXPECT_PRED2(IsNear, seen.At(10, 1), Color32(200, 100, 200));
    EXPECT_PRED2(IsNear, seen.At(20, 10), Color32(255, 0, 0));
    EXPECT_PRED2(IsNear, seen.At(19, 10), Color32(0, 0, 255));
    EXPECT_PRED2(IsNear, seen.At(20, 15), Color32(0, 0, 255));
    EXPECT_PRED2(IsNear, seen.At(39, 29), Color32(255, 255, 255));
}

TEST(DisplayTest, TargetTextureDrawsLikeAnyOtherTexture) {
    Display display(InMemory(8, 8));
    display.Clear({1, 1, 1, 1});
    const TexturePtr target = display.CreateTarget(4, 4, "target");
    display.SetTarget(target);
    EXPECT_EQ(display.Size(), Vec2(4, 4));
    display.Clear({0, 0, 0, 0});
    DrawQuad(display, nullptr, {0, 0}, {4, 2}, {255, 0, 0, 128});
    const Pixels drawn = display.Read();
    // Read gives the colour without multiplying it by its alpha: red stays 255 although the pixel
    // is half transparent.
    EXPECT_PRED2(IsNear, drawn.At(1, 1), Color32(255, 0, 0, 128));
    EXPECT_PRED2(IsNear, drawn.At(1, 3), Color32(0, 0, 0, 0));

    display.SetTarget(nullptr);
    DrawQuad(display, target.get(), {0, 0}, {4, 4}, WHITE);
    const Pixels seen = display.Read();
    // The white behind contributes 255 x 127 / 255 = 127 to green and blue. If alpha were applied
    // twice on the way through the target, red would come out below 255.
    EXPECT_PRED2(IsNear, seen.At(1, 1), Color32(255, 127, 127));
    EXPECT_PRED2(IsNear, seen.At(1, 3), Color32(255, 255, 255));
    EXPECT_PRED2(IsNear, seen.At(6, 6), Color32(255, 255, 255));
}

TEST(DisplayTest, TransparentNeighboursDoNotDarkenSoftEdges) {
    Display display(InMemory(32, 8));
    display.Clear({1, 1, 1, 1});
    Pixels picture(2, 1, WHITE);
    // Transparent black is the hard case: blending the raw colours of the two pixels would bring
    // grey into the edge, which would show on white.
    picture.At(1, 0) = {0, 0, 0, 0};
    const TexturePtr texture = display.CreateTexture(picture, "half");
    DrawQuad(display, texture.get(), {0, 0}, {32, 8}, WHITE);
    const Pixels seen = display.Read();
    for (int x = 0; x < seen.width; ++x) EXPECT_PRED2(IsNear, seen.At(x, 4), Color32(255, 255, 255)) << x;

    display.Clear({0, 0, 0, 1});
    DrawQuad(display, texture.get(), {0, 0}, {32, 8}, WHITE);
    // The centre of pixel 15 falls at 15.5 / 32 x 2 = 0.97 of the picture's two pixels, 0.47 past
    // the middle of the first. Alpha is therefore 0.53 there, and 0.53 x 255 gives 135 over black.
    EXPECT_PRED2(IsNear, display.Read().At(15, 4), Color32(135, 135, 135)) << "an enlarged picture is smooth";
}

// Four ways in which something behind a picture must show: a transparent vertex colour, a texture
// filled in two pieces, an opaque one erased later, and a target nobody drew to. Treating one of
// these as opaque would overwrite the white background.
TEST(DisplayTest, TransparencyShowsWhatIsBehindMostlyOpaquePictures) {
    Display display(InMemory(40, 10));
    display.Clear({1, 1, 1, 1});
    const TexturePtr opaque = display.CreateTexture(Pixels(4, 4, FULL_RED), "opaque");
    DrawQuad(display, opaque.get(), {0, 0}, {10, 10}, {255, 255, 255, 128});
    const TexturePtr large = display.CreateTarget(4, 4, "sent in two pieces");
    large->Update(0, 0, Pixels(4, 2, FULL_RED));
    large->Update(0, 2, Pixels(4, 2, {0, 0, 0, 0}));
    DrawQuad(display, large.get(), {10, 0}, {20, 10}, WHITE);
    const TexturePtr erased = display.CreateTexture(Pixels(4, 4, FULL_RED), "erased");
    erased->Update(0, 0, Pixels(4, 4, {0, 0, 0, 0}));
    DrawQuad(display, erased.get(), {20, 0}, {30, 10}, WHITE);
    // The caller's pointer is gone at the end of this statement, before Read; drawing must not
    // depend on the caller keeping the texture.
    DrawQuad(display, display.CreateTarget(4, 4, "empty").get(), {30, 0}, {40, 10}, WHITE);
    const Pixels seen = display.Read();
    EXPECT_PRED2(IsNear, seen.At(5, 5), Color32(255, 127, 127));
    EXPECT_PRED2(IsNear, seen.At(15, 1), FULL_RED);
    EXPECT_PRED2(IsNear, seen.At(15, 8), WHITE);
    EXPECT_PRED2(IsNear, seen.At(25, 5), WHITE);
    EXPECT_PRED2(IsNear, seen.At(35, 5), WHITE);
}

TEST(DisplayTest, PicturesAreSmoothWheneverTheirPixelsDoNotMatchTheScreen) {
    Display display(InMemory(64, 8));
    // Even columns are white and odd ones red, so being off by one column swaps the colours, and
    // smoothing between two columns gives their mean.
    Pixels stripes(8, 8, FULL_RED);
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; x += 2) stripes.At(x, y) = WHITE;
    const TexturePtr striped = display.CreateTexture(stripes, "striped");
    const TexturePtr plain = display.CreateTexture(Pixels(8, 8, WHITE), "plain");
    const Color32 mixed{255, 127, 127};
    // The second round starts with whatever the first one left set and has to give the same
    // result.
    for (int frame = 0; frame < 2; ++frame) {
        display.Clear({0, 0, 0, 1});
        DrawQuad(display, plain.get(), {0, 0}, {8, 8}, WHITE);
        DrawQuad(display, striped.get(), {8, 0}, {16, 8}, WHITE);
        DrawQuad(display, plain.get(), {16, 0}, {24, 8}, WHITE);
        // The centre of pixel 28 is 28.5 - 24.5 = 4 columns into the picture, exactly between the
        // red column 3 and the white column 4.
        DrawQuad(display, striped.get(), {24.5f, 0}, {32.5f, 8}, WHITE);
        // Eight columns on four pixels: pixel 35 lies at 1.5 x 2 = 3, on the border between
        // columns 2 and 3.
        DrawQuad(display, striped.get(), {34, 0}, {38, 8}, WHITE);
        // Swapped u coordinates mirror the picture. Pixel 42 shows 8 - 2.5 = 5.5, the red column
        // 5, where the unmirrored picture would have the white column 2.
        DrawQuad(display, striped.get(), {40, 0}, {48, 8}, WHITE, {1, 0}, {0, 1});
        const Pixels seen = display.Read();
        EXPECT_PRED2(IsNear, seen.At(3, 4), WHITE);
        EXPECT_PRED2(IsNear, seen.At(10, 4), WHITE);
        EXPECT_PRED2(IsNear, seen.At(11, 4), FULL_RED);
        EXPECT_PRED2(IsNear, seen.At(19, 4), WHITE);
        EXPECT_PRED2(IsNear, seen.At(28, 4), mixed) << "half a pixel further right";
        EXPECT_PRED2(IsNear, seen.At(35, 4), mixed) << "half as wide";
        EXPECT_PRED2(IsNear, seen.At(42, 4), FULL_RED) << "mirrored";
    }
}

// The same two textures are changed and drawn three times before anything is read. If changes
// overtook drawing that was still waiting, all three places would show the last colour. Both Clear
// and Draw are used to change the target.
TEST(DisplayTest, TextureChangesDoNotAffectEarlierDrawing) {
    Display display(InMemory(40, 10));
    const TexturePtr photo = display.CreateTarget(4, 4, "photo");
    const TexturePtr page = display.CreateTexture(Pixels(4, 4, WHITE), "page");
    const Color32 colors[] = {{255, 0, 0}, {0, 255, 0}, {0, 0, 255}};
    display.Clear({0, 0, 0, 1});
    for (int i = 0; i < 3; ++i) {
        display.SetTarget(photo);
        if (i < 2) display.Clear(Color(colors[i]));
        if (i == 2) DrawQuad(display, nullptr, {0, 0}, {4, 4}, colors[i]);
        display.SetTarget(nullptr);
        page->Update(1, 1, Pixels(2, 2, colors[i]));
        const float x = static_cast<float>(i) * 10;
        DrawQuad(display, photo.get(), {x, 0}, {x + 5, 10}, WHITE);
        // The middle of the texture touches just the four inner pixels, which are the ones Update
        // replaced.
        DrawQuad(display, page.get(), {x + 5, 0}, {x + 10, 10}, WHITE, {0.5f, 0.5f}, {0.5f, 0.5f});
    }
    const Pixels seen = display.Read();
    for (int i = 0; i < 3; ++i) {
        EXPECT_PRED2(IsNear, seen.At(i * 10 + 2, 5), colors[i]) << "photo " << i;
        EXPECT_PRED2(IsNear, seen.At(i * 10 + 7, 5), colors[i]) << "page " << i;
    }
}

TEST(DisplayTest, CapturesTheNextFrameOnce) {
    Display display(InMemory(4, 4));
    std::vector<Color32> seen;
    display.Clear(Color(FULL_RED));
    // Registered after the red clear, yet it gets white: the capture sees the frame as it is at
    // Present. The second Present adds nothing to the list.
    display.CaptureNext([&](const Pixels& screen) { seen.push_back(screen.At(2, 2)); });
    display.Clear(Color(WHITE));
    display.Present();
    display.Clear(Color(FULL_RED));
    display.Present();
    EXPECT_EQ(seen, std::vector{WHITE});
}

TEST(DisplayTest, ReopensWhileOldTexturesStillExist) {
    TexturePtr kept;
    for (int i = 0; i < 3; ++i) {
        Display display(InMemory(16 + i, 16));
        TexturePtr texture = display.CreateTexture(Pixels(4, 4, FULL_RED), "elsewhere");
        kept = display.CreateTexture(Pixels(4, 4, FULL_RED), "kept");
        display.Clear({0, 0, 0, 1});
        DrawQuad(display, texture.get(), {0, 0}, {16, 16}, WHITE);
        // Drops the texture on another thread after it was drawn but before the pixels are read.
        // Joining makes sure the thread has finished by then.
        std::thread([dropped = std::move(texture)] {}).join();
        EXPECT_PRED2(IsNear, display.Read().At(3, 3), Color32(255, 0, 0));
        display.Present();
    }
    // The display that made this texture is already destroyed; an update must still return without
    // harm.
    kept->Update(0, 0, Pixels(1, 1));
}

TEST(DisplayTest, ResizingUpdatesTheSafeArea) {
    Display display(InMemory(100, 200));
    EXPECT_EQ(display.SafeArea(), (Rect{{0, 0}, {100, 200}}));
    display.SetSafeInsets({.left = 1, .right = 2, .top = 30, .bottom = 10});
    display.Resize(50, 100);
    // The area starts at the left and bottom insets, as y counts upwards here. Its size is 50 - 1
    // - 2 = 47 by 100 - 30 - 10 = 60, so the insets survive the resize.
    EXPECT_EQ(display.SafeArea(), (Rect{{1, 10}, {47, 60}}));

    const auto events = display.TakeEvents();
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0].kind, InputKind::Resized);
    // Taking the events empties the list, so a resize is reported once.
    EXPECT_TRUE(display.TakeEvents().empty());
    EXPECT_EQ(display.Read().width, 50);
}

TEST(DisplayTest, TooLargeTextureThrows) {
    Display display(InMemory(8, 8));
    EXPECT_THROW(display.CreateTarget(1 << 20, 1, "endless"), std::runtime_error);
}

}  // namespace
}  // namespace engine
