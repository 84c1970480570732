/*
 * Loads sprites from albums built at several scales and from single picture files, then checks
 * their size, their place in the atlas and the messages that were logged. A sprite is found
 * through the store or through the resources, and its pixels are read when its region is asked
 * for. Faults in a listing therefore appear when albums are added, and faults in the pixel data at
 * the first use.
 */
#include "engine/render/SpriteStore.h"

#include "tests/engine/data/DataFixture.h"
#include "tests/engine/render/Drawing.h"
#include "tests/program/ExpectedExceptions.h"

namespace engine {
namespace {

class SpriteStoreTest : public DataFixture {
protected:
    // Each member is built from the one before it, so their order must stay.
    Display display{InMemory(32, 32)};
    AtlasPages pages{display, 256};
    PictureStore pictures{pages};
    SpriteStore store{pictures};
};

TEST_F(SpriteStoreTest, LoadsPicturesFromTheAlbumWhoseScaleFitsBest) {
    for (const float scale : {1.0f, 1.125f, 1.5f, 2.5f, 4.0f}) {
        // The same store is filled again for each scale, and the new album takes the place of the
        // earlier one under the same name.
        store.AddAlbums(TEST_ART, scale);
        const SpritePtr frame = store.Find("sample/frame");
        ASSERT_TRUE(frame);
        const auto [texture, uvMin, uvMax] = frame->Region();
        EXPECT_EQ(texture, pages.FirstPage());
        EXPECT_EQ(frame->size, Vec2(10, 5));
        EXPECT_EQ(frame->border, (Border{.left = 1, .right = 3, .top = 2, .bottom = 4}));

        // The smallest built scale that isn't below the wanted one is expected: 1.5 gives 1.6875.
        // Above the largest, 4 falls back to 2.5.
        const float built = scale <= 1.125f ? 1.125f : scale <= 1.6875f ? 1.6875f : 2.5f;
        // Texture coordinates run from 0 to 1 across a page of 256 texels. At 1.125 the width is
        // 10 * 1.125 = 11.25 texels, so it isn't rounded to whole ones.
        const Vec2 texels = (uvMax - uvMin) * 256;
        EXPECT_NEAR(texels.x, 10 * built, 0.001f);
        EXPECT_NEAR(texels.y, 5 * built, 0.001f);

        display.Clear({0, 0, 0, 1});
        DrawQuad(display, texture.get(), {0, 0}, {32, 32}, {}, uvMin, uvMax);
        const Pixels seen = display.Read();
        // The quad fills the display, so its corners show the outermost texels, where a neighbour
        // in the atlas would bleed in first.
        EXPECT_PRED2(IsNear, seen.At(0, 0), Color32(255, 0, 0));
        EXPECT_PRED2(IsNear, seen.At(31, 31), Color32(255, 0, 0)) << "at scale " << built;
    }
    EXPECT_EQ(TakeMessages(), "");
}

TEST_F(SpriteStoreTest, ResourcesLoadSpritesFromAlbumsAndFiles) {
    store.AddAlbums(TEST_ART, 1);
    store.AddTo(*resources);
    EXPECT_EQ(resources->Load<Sprite>("sample/frame"), store.Find("sample/frame"));

    ASSERT_TRUE(SavePng(Pixels(6, 4, {1, 2, 3}), folder / "maps/wood.png"));
    const SpritePtr wood = resources->Load<Sprite>("maps/wood");
    ASSERT_TRUE(wood);
    EXPECT_EQ(wood->size, Vec2(6, 4));
    EXPECT_EQ(TakeMessages(), "");

    EXPECT_FALSE(resources->Load<Sprite>("sample/nothing"));
    EXPECT_EQ(TakeMessages(), "there is no Sprite \"sample/nothing\"");
    Write("maps/text.jpg", "no picture");
    EXPECT_FALSE(resources->Load<Sprite>("maps/text"));
    EXPECT_EQ(TakeMessages(), "maps/text.jpg: neither a PNG nor a JPEG picture");
}

TEST_F(SpriteStoreTest, ReportsDamagedAlbums) {
    tests::ExpectExceptions();
    const std::pair<std::string, std::string> cases[] = {
        {"[]", "s@1.json:1:1: not an object"},
        {R"({"s/a": [1, 2, 3]})", "s@1.json:1:9: \"s/a\" needs an offset, a length and six more numbers"},
        {R"({"s/a": [-1, 9, 4, 4, 0, 0, 0, 0]})",
         "s@1.json:1:9: \"s/a\" needs an offset, a length and six more numbers"},
    };
    for (const auto& [listing, why] : cases) {
        Write("s@1.json", listing);
        store.AddAlbums(folder, 1);
        EXPECT_EQ(TakeMessages(), why);
    }
    // The numbers are valid, but bytes 3 to 12 lie beyond the 5 bytes of the album. Adding it
    // reports nothing. The first Region does, and still returns a texture to draw.
    Write("s@1.json", R"({"s/a": [3, 9, 4, 4, 0, 0, 0, 0]})");
    Write("s@1.album", "short");
    store.AddAlbums(folder, 1);
    EXPECT_EQ(TakeMessages(), "");
    EXPECT_TRUE(store.Find("s/a")->Region().texture);
    EXPECT_NE(TakeMessages().find("s@1.album: \"s/a\" can't be read"), std::string::npos);
}

}  // namespace
}  // namespace engine
