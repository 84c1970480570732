/*
 * Checks small visual components on one prepared canvas, from blinking dots to sprites that can be
 * swapped. A test fetches a part by its path, changes it or sends input, lets frames pass and then
 * reads the state of the node or the pixels of the rendered picture. The frames in between matter,
 * since components react to a change while the game runs. The canvas is opened again for each
 * test, so changes don't carry over.
 */
#include "client/app/ClientApp.h"
#include "client/banners/BannerLookSettings.h"
#include "client/visual/Anima2DSkinner.h"
#include "client/visual/ScreenPositioning.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RawImage.h"
#include "engine/render/PictureFile.h"
#include "engine/render/View.h"
#include "engine/stage/Camera.h"
#include "engine/stage/Particles.h"
#include "engine/stage/WorldSprite.h"
#include "tests/framework/ui/UiFixture.h"

namespace client {
namespace {

class VisualTest : public framework::UiFixture {
protected:
    // Members are initialized before this body runs, so the canvas is already open during these
    // two frames.
    VisualTest() : UiFixture(ClientApp::RegisterTypes) { driver.Step(2); }

    /// Returns the part at this path, even if it is inactive.
    engine::Node& Part(const std::string& path) { return *canvas.Find(path); }

    engine::Node& canvas = Open("visual");
};

TEST_F(VisualTest, NodeHidesAfterADelayAndDotsAreAnimated) {
    engine::Node& passing = Part("Passing");
    passing.SetActive(true);
    // The checks at 0.4 and 0.6 seconds enclose the moment of hiding without depending on the
    // exact frame.
    driver.Wait(0.4f);
    EXPECT_TRUE(passing.IsActive());
    driver.Wait(0.2f);
    EXPECT_FALSE(passing.IsActive());

    Part("Dots").SetActive(true);
    // The dots must go on while the game's clock is stopped. They gain one every half second and
    // start again after three.
    driver.GetEngine().GetClock().SetTimeScale(0);
    for (const char* const dots : {".", "..", "...", "."}) {
        EXPECT_EQ(driver.Text("Dots"), dots);
        driver.Step(1, 0.5f);
    }
}

TEST_F(VisualTest, LayersMoveAgainstTheScrollAndNodesMoveOffTheScreen) {
    EXPECT_EQ(Part("Near").AnchoredPosition(), engine::Vec2(7, -50));
    EXPECT_EQ(Part("Far").AnchoredPosition(), engine::Vec2(0, -100));

    engine::Node& slider = Part("Slider");
    slider.Get<RectTransformPositioner>()->SetOutsideOfRightScreenBorder();
    EXPECT_EQ(slider.AnchoredPosition(), engine::Vec2(640, 6));
    slider.Get<TweenScreenPositioner>()->SetEndValueOnBottom();
    const engine::Vec3 end = slider.Get<engine::TweenAnimation>()->EndValue();
    EXPECT_EQ(end.x, 0);
    // The result is about -1137.78, which a float can't hold exactly, so a small difference is
    // allowed.
    EXPECT_NEAR(end.y, -1280 * 640 / 720.0f, 0.01f);
}

TEST_F(VisualTest, CamerasRenderIntoAnImageWhileItIsActive) {
    engine::Node& window = Part("Window");
    const auto& image = *window.Get<engine::RawImage>();
    const auto& camera = *Part("Window/Camera").Get<engine::Camera>();
    // Samples a point 60 pixels left of the middle of the screen.
    const auto middle = [this] { return driver.Picture().At(360 - 60, 640); };
    window.SetActive(true);
    driver.Step(2);
    ASSERT_TRUE(image.GetTexture());
    EXPECT_EQ(image.GetTexture()->Width(), 360);
    EXPECT_EQ(image.GetTexture()->Height(), 640);
    EXPECT_EQ(middle(), engine::Color32(0, 0, 255));
    driver.Get<engine::Display>().Resize(1000, 1280);
    driver.Step();
    // The texture follows the display: it was 360 wide before, and a display of 1000 makes it 500.
    // The camera must switch to the new texture as well.
    EXPECT_EQ(image.GetTexture()->Width(), 500);
    EXPECT_EQ(camera.Target(), image.GetTexture());
    window.SetActive(false);
    driver.Step(2);
    // Hiding the window gives up the texture, and the camera must neither stay on nor keep it as
    // its target.
    EXPECT_FALSE(image.GetTexture());
    EXPECT_FALSE(camera.IsEnabled());
    EXPECT_FALSE(camera.Target());
}

TEST_F(VisualTest, SmallerCopiesShowAllPixelsInSmallPlaces) {
    auto stripes = std::make_shared<engine::Pixels>(64, 64);
    // Dividing by two makes stripes two pixels wide: indices 0 and 1 are black, 2 and 3 white. As
    // 64 is a multiple of 4, the rows start alike and the stripes are vertical.
    for (std::size_t i = 0; i < stripes->data.size(); ++i)
        stripes->data[i] = i / 2 % 2 == 0 ? engine::Color32(0, 0, 0) : engine::Color32(255, 255, 255);
    engine::Node& node = canvas.AddChild("Stripes");
    // 9 x 9 pixels.
    node.SetSizeDelta({8, 8});
    engine::Image& image = node.Add<engine::Image>();

    // The same stripes also take the way through a PNG file, so sprites made from pixels and
    // sprites loaded from files are both checked.
    const std::vector<std::byte> png = engine::EncodePng(*stripes);
    const engine::PictureLoading file =
        engine::OpenPicture({reinterpret_cast<const char*>(png.data()), png.size()}, "stripes.png");
    while (file.KeepWaiting()) driver.Step();
    for (const engine::SpritePtr& sprite : {engine::SpriteOfPixels("stripes", stripes), file.Get()}) {
        image.SetSprite(sprite);
        driver.Step();
        const engine::Pixels screen = driver.Picture();
        // About seven stripe pixels fall on one screen pixel, so averaging gives grey near 127,
        // while picking single pixels would give black or white. The outer pixels are left out
        // because the edges may blend with the background.
        for (int x = 357; x < 364; ++x) EXPECT_NEAR(screen.At(x, 640).g, 127, 2) << sprite->name << x;
    }
}

TEST_F(VisualTest, EachTouchShowsSparksOnce) {
    const auto& sparks = *Part("Touch/Sparks").Get<engine::Particles>();
    EXPECT_EQ(sparks.Count(), 0);
    // The second point shows that the effect starts again for a new touch and moves to it.
    for (const engine::Vec2 point : {engine::Vec2{100, 200}, engine::Vec2{600, 900}}) {
        driver.Send({.kind = engine::InputKind::PointerDown, .pointer = 1, .position = point});
        driver.Step(3);
        EXPECT_GT(sparks.Count(), 0);
        const engine::Vec2 place = engine::View::Main().ToScreen(Part("Touch").WorldPosition());
        EXPECT_LT((place - point).Length(), 1);
        driver.Wait(1);
        EXPECT_EQ(sparks.Count(), 0) << "the finger is still down";
        // The finger is lifted and a frame passes, so the next press is a new touch.
        driver.Send({.kind = engine::InputKind::PointerUp, .pointer = 1, .position = point});
        driver.Step();
    }
}

TEST_F(VisualTest, FigureCanChangeItsSprites) {
    engine::Node& figure = Part("Figure");
    const auto& body = *figure.Get<engine::WorldSprite>();
    auto& looks = *figure.Get<Anima2DSkinnerList>();
    EXPECT_EQ(body.GetSprite()->name, "ui/solid");
    // Previous() and Next() cancel each other out, so the figure ends with the sprite it started
    // with.
    looks.Previous();
    EXPECT_EQ(body.GetSprite()->name, "icons/gem");
    looks.Next();
    EXPECT_EQ(body.GetSprite()->name, "ui/solid");

    const auto own = driver.Get<engine::Resources>().Load<engine::Sprite>("icons/hero");
    figure.Get<Anima2DSpriteSwapper>()->InjectCustom(own);
    EXPECT_EQ(body.GetSprite()->name, "icons/hero");
    // The new sprite takes over the pivot; otherwise the body would shift when it is swapped.
    EXPECT_EQ(body.GetSprite()->pivot, engine::Vec2(0.5f, 0.25f)) << "attached at the same point as before";
}

/// The server sends the looks of banners as indices into these settings, so they may be out of range.
TEST_F(VisualTest, BannerSettingsReturnNullForUnknownIndices) {
    const auto looks =
        driver.Get<engine::Resources>().Load<GuildBannerLookSettings>("settings/guild_banner_look");
    EXPECT_FALSE(looks->GetCrown(-1));
    EXPECT_TRUE(looks->GetCrown(0));
    // The size is the first index past the end, so this and -1 test both borders of the range.
    EXPECT_FALSE(looks->GetCrown(static_cast<int>(looks->crowns.size())));
    // An empty list has no valid index, not even 0.
    EXPECT_FALSE(GuildBannerLookSettings::GetItem({}, 0));
    EXPECT_TRUE(GuildBannerLookSettings::GetItem(looks->flags, 5)->texture);
}

}  // namespace
}  // namespace client
