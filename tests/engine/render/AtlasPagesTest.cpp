/*
 * Tests how small pictures share atlas textures. Pixels go in through Add, the returned region is
 * stretched over an in-memory display with DrawQuad, and the pixels read back show whether the
 * region holds the right picture. A region keeps its place while it is held, so the tests store
 * regions in vectors and drop them to free space.
 */
#include "engine/render/AtlasPages.h"

#include <gtest/gtest.h>

#include <set>

#include "tests/engine/render/Drawing.h"

namespace engine {
namespace {

TEST(AtlasPagesTest, PicturesDoNotShowTheirNeighbours) {
    Display display(InMemory(64, 64));
    AtlasPages pages(display, 64);
    std::vector<std::pair<TextureRegion, Color32>> pictures;
    for (int i = 0; i < 40; ++i) {
        // Red switches between 0 and 255 from one picture to the next, so pixels leaking in from
        // the one added just before or after would show.
        const Color32 color(static_cast<std::uint8_t>(i % 2 * 255), static_cast<std::uint8_t>(i % 3 * 127),
                            static_cast<std::uint8_t>(i % 5 * 60));
        pictures.emplace_back(pages.Add(Pixels(3 + i % 7, 3 + i % 4, color)), color);
    }
    for (const auto& [region, color] : pictures) {
        DrawQuad(display, region.texture.get(), {0, 0}, {64, 64}, {}, region.uvMin, region.uvMax);
        const Pixels seen = display.Read();
        for (const auto& [x, y] : {std::pair(0, 0), {63, 0}, {0, 63}, {63, 63}, {32, 32}}) {
            EXPECT_PRED2(IsNear, seen.At(x, y), color);
        }
    }
}

TEST(AtlasPagesTest, FillsOnePageBeforeTheNext) {
    Display display(InMemory(8, 8));
    AtlasPages pages(display, 128);
    std::set<TexturePtr> used;
    std::vector<TextureRegion> held;
    const auto add = [&](int width, int height) {
        const TextureRegion& region = held.emplace_back(pages.Add(Pixels(width, height, {255, 0, 0})));
        used.insert(region.texture);
        return region;
    };
    for (int i = 0; i < 100; ++i) add(6 + i % 5, 10);
    EXPECT_EQ(used, std::set<TexturePtr>{pages.FirstPage()});
    // The first hundred take 100 x 8 x 10 = 8000 pixels and these 9000 more. 17000 exceeds the
    // 16384 of one 128 x 128 page, so a second is needed.
    for (int i = 0; i < 10; ++i) add(30, 30);
    EXPECT_EQ(used.size(), 2u);

    for (const auto& [width, height] : {std::pair(32, 32), {127, 5}}) {
        const TextureRegion large = add(width, height);
        EXPECT_FALSE(pages.IsPage(*large.texture));
        EXPECT_EQ(large.uvMax, Vec2(1, 1));
    }
    EXPECT_EQ(used.size(), 4u);

    for (const TexturePtr& page : used) {
        if (!pages.IsPage(*page)) continue;
        const Vec2 white = pages.WhiteTexel();
        // Both corners use the same texture point, so the quad shows its vertex colour unchanged
        // if that point is white.
        DrawQuad(display, page.get(), {0, 0}, {8, 8}, {10, 200, 30}, white, white);
        EXPECT_PRED2(IsNear, display.Read().At(4, 4), Color32(10, 200, 30));
    }
}

TEST(AtlasPagesTest, ReleasedPlacesAreReused) {
    Display display(InMemory(8, 8));
    AtlasPages pages(display, 128);
    std::vector<std::pair<TextureRegion, Color32>> held;
    for (int i = 0; i < 2000; ++i) {
        const Color32 color(static_cast<std::uint8_t>(i), static_cast<std::uint8_t>(i / 8), 50);
        // 7 and 40 share no factor, so the places run through 0 to 39 and the list settles at 40
        // pictures. Erasing comes before Add so that the freed place can be taken; all 2000
        // pictures together would fill almost ten pages.
        const std::size_t place = static_cast<std::size_t>(i) * 7 % 40;
        if (place < held.size()) held.erase(held.begin() + static_cast<std::ptrdiff_t>(place));
        held.emplace_back(pages.Add(Pixels(5 + i % 9, 4 + i % 11, color)), color);
    }
    EXPECT_LE(pages.PageCount(), 2);
    for (const auto& [region, color] : held) {
        display.Clear({0, 0, 0, 1});
        DrawQuad(display, region.texture.get(), {0, 0}, {8, 8}, {}, region.uvMin, region.uvMax);
        const Pixels seen = display.Read();
        for (const int at : {0, 7}) EXPECT_PRED2(IsNear, seen.At(at, 7 - at), color);
    }
    held.clear();
    pages.Add(Pixels(1, 1));
    EXPECT_EQ(pages.PageCount(), 1);
}

}  // namespace
}  // namespace engine
