/*
 * Checks that a dye recolours the red and green parts of a picture, on sprites in the world and on
 * flags in a canvas. The fixture paints one striped picture that both tests share, and they
 * compare the drawn stripes with colours worked out from SKIN.
 */
#include "engine/stage/FlagImage.h"
#include "tests/engine/stage/WorldFixture.h"

namespace engine {
namespace {

constexpr Dye SKIN{{1, 0.8f, 0.6f}, {0.6f, 0.2f, 0}};

class DyeTest : public WorldFixture {
protected:
    /// Creates a picture with four vertical stripes: red, green, half red and half green, and the dark blue
    /// of an outline.
    DyeTest() {
        constexpr Color32 STRIPES[] = {{255, 0, 0}, {0, 255, 0}, {128, 128, 0}, {35, 27, 75}};
        Pixels pixels(40, 20);
        for (int y = 0; y < 20; ++y)
            for (int x = 0; x < 40; ++x) pixels.At(x, y) = STRIPES[x / 10];
        // The function owns a copy of the pixels, so it can still run after the constructor's
        // local ones are gone.
        painted = std::make_shared<Sprite>(
            Sprite{.picture = pictures.Add([pixels] { return pixels; }), .size = {40, 20}});
    }

    SpritePtr painted;
};

TEST_F(DyeTest, DyeReplacesRedAndGreenButNotOutlines) {
    WorldSprite& sprite = AddSprite("skin", {}, {1, 1, 1});
    sprite.SetDye(SKIN);
    sprite.SetSprite(painted);
    WorldSprite& plain = AddSprite("plain", {0, 100}, {1, 1, 1});
    plain.SetSprite(painted);
    Draw();
    EXPECT_TRUE(IsNear(At({-15, 0}), {255, 204, 153}));
    EXPECT_TRUE(IsNear(At({-5, 0}), {153, 51, 0}));
    // Half red and half green mix both dye colours: 128 * (1 + 0.6) = 205, 128 * (0.8 + 0.2) = 128
    // and 128 * (0.6 + 0) = 77.
    EXPECT_TRUE(IsNear(At({5, 0}), {205, 128, 77}));
    EXPECT_TRUE(IsNear(At({15, 0}), {35, 33, 80})) << testing::PrintToString(At({15, 0}));
    EXPECT_EQ(At({-15, 100}), Color32(255, 0, 0));

    sprite.SetDye({});
    Draw();
    EXPECT_EQ(At({-15, 0}), Color32(255, 0, 0));
}

TEST_F(DyeTest, FlagShowsDyeAndIconAndCanWave) {
    Node& node = canvas.AddChild("flag");
    node.SetSizeDelta({200, 200});
    FlagImage& flag = node.Add<FlagImage>();
    flag.SetFlag(painted);
    flag.SetFlagDye(SKIN);
    flag.SetIcon(white);
    flag.SetIconColor({0, 0, 1});
    Draw();
    // The flag stretches the picture to 200 units, so the red stripe reaches from x = -100 to -50.
    EXPECT_TRUE(IsNear(At({-90, -90}), {255, 204, 153}));
    EXPECT_EQ(At({0, 0}), Color32(0, 0, 255));
    EXPECT_EQ(At({0, -58}), Color32(0, 0, 255));

    const Pixels still = picture;
    // Time alone must not change the flag. Otherwise the difference found below would not prove
    // that it waves.
    Draw(0.4);
    EXPECT_EQ(still.data, picture.data);
    flag.SetWaving(true);
    Draw(0.4);
    EXPECT_NE(still.data, picture.data);
    EXPECT_TRUE(IsNear(At({-95, 99}), {255, 204, 153})) << "the top edge must not move";
}

}  // namespace
}  // namespace engine
