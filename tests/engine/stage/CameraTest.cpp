/*
 * Checks what a camera draws and how it converts points: sorting, groups, layers, rendering into a
 * texture and worlds inside canvases. The tests place tinted squares in the fixture's scene, run a
 * frame with Draw() and compare single pixels. At() reads the picture of the last Draw(), so a
 * change to the scene needs another Draw() before it can be checked.
 */
#include <filesystem>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/RawImage.h"
#include "engine/canvas/WorldRoot.h"
#include "engine/core/Files.h"
#include "engine/stage/ReadTexture.h"
#include "engine/stage/WorldGroup.h"
#include "tests/engine/stage/WorldFixture.h"

namespace engine {
namespace {

constexpr Color RED{1, 0, 0};
constexpr Color GREEN{0, 1, 0};
constexpr Color BLUE{0, 0, 1};

using CameraTest = WorldFixture;

TEST_F(CameraTest, SortingOrderAppliesWithinGroupsAndGroupsStayTogether) {
    WorldSprite& red = AddSprite("red", {}, RED);
    WorldSprite& green = AddSprite("green", {}, GREEN);
    // Both squares cover the same spot with equal sorting orders, so the one added later is in
    // front.
    Draw();
    EXPECT_EQ(At({0, 0}), Color32(GREEN));

    red.SetSortingOrder(5);
    Draw();
    EXPECT_EQ(At({0, 0}), Color32(RED));

    // From here on, red's order 5 counts only inside its group. Outside, the group's -1 is
    // compared with green's 0.
    WorldGroup& group = red.Owner().Add<WorldGroup>();
    group.SetSortingOrder(-1);
    Draw();
    EXPECT_EQ(At({0, 0}), Color32(GREEN));

    green.SetEnabled(false);
    group.SetLayer("Snapshot");
    Draw();
    EXPECT_EQ(At({0, 0}), Color32(0, 0, 0));
}

TEST_F(CameraTest, GroupsKeepTheirSortingOrdersInCanvases) {
    Node& group = canvas.AddChild("group");
    group.SetLocalPosition({100, 0});
    group.Add<WorldGroup>();
    WorldSprite& red = AddSprite("red", {}, RED);
    WorldSprite& green = AddSprite("green", {8, 0}, GREEN);
    // The local positions are kept: red covers x from 90 to 110 and green, 8 units further, from
    // 98 to 118. Where they overlap, green's order -1 puts it behind red although it is red's
    // child.
    red.Owner().SetParent(&group, false);
    green.Owner().SetParent(&red.Owner(), false);
    green.SetSortingOrder(-1);
    Draw();
    EXPECT_EQ(At({100, 0}), Color32(RED));
    EXPECT_EQ(At({115, 0}), Color32(GREEN));
    green.Owner().SetLocalPosition({-8, 0});
    Draw();
    EXPECT_EQ(At({85, 0}), Color32(GREEN));
    EXPECT_EQ(At({115, 0}), Color32(0, 0, 0));
}

TEST_F(CameraTest, CameraTextureCanBeSavedAndShownInACanvas) {
    WorldSprite& hero = AddSprite("hero", {500, 0}, BLUE);
    hero.Owner().Add<WorldGroup>().SetLayer("Snapshot");
    Node& node = engine.GetScene().Create("snapshots");
    node.SetLocalPosition({500, 0});
    node.SetActive(false);
    Camera& snapshots = node.Add<Camera>();
    snapshots.SetLayers({"Snapshot"});
    // The size is half the visible height, so 40 units fill 80 pixels. The square of 20 units
    // covers pixels 20 to 60 both ways: (22, 58) is just inside, (10, 10) is outside and keeps the
    // transparent clear colour.
    snapshots.SetOrthographicSize(20);
    snapshots.SetClearColor(Color{0, 0, 0, 0});
    snapshots.SetTarget(display.CreateTarget(80, 80, "snapshot"));
    snapshots.Render();

    const Pixels seen = ReadTexture(display, snapshots.Target());
    EXPECT_EQ(seen.At(40, 40), Color32(BLUE));
    EXPECT_EQ(seen.At(22, 58), Color32(BLUE));
    EXPECT_EQ(seen.At(10, 10).a, 0);

    const std::filesystem::path file = folder / "snapshot.png";
    ASSERT_TRUE(SavePng(seen, file));
    const std::string bytes = *ReadFile(file);
    EXPECT_EQ(DecodePicture(std::as_bytes(std::span(bytes)))->data, seen.data);

    Node& image = canvas.AddChild("image");
    image.SetSizeDelta({80, 80});
    image.Add<RawImage>().SetTexture(snapshots.Target());
    Draw();
    EXPECT_EQ(At({0, 0}), Color32(BLUE));
    EXPECT_EQ(At({30, 30}), Color32(0, 0, 0));
}

TEST_F(CameraTest, WorldRootIsDrawnBehindItsCanvasAndFadesWithIt) {
    Node& screen = canvas.AddChild("screen");
    Node& place = screen.AddChild("place");
    WorldSprite& hero = AddSprite("hero", {200, 0}, GREEN);
    hero.Owner().SetParent(&place, false);
    Draw();
    EXPECT_EQ(At({200, 0}), Color32(GREEN)) << "without a WorldRoot, the canvas draws the hero";

    place.Add<WorldRoot>();
    // The camera now looks at the hero's place, so the hero appears in the middle of the picture.
    // Colour left at x = 200 would mean that the canvas still draws it as well.
    camera.Owner().SetParent(&screen, false);
    camera.Owner().SetLocalPosition({200, 0});
    Draw();
    EXPECT_EQ(At({0, 0}), Color32(GREEN));
    EXPECT_EQ(At({200, 0}), Color32(0, 0, 0));

    screen.Add<CanvasGroup>().SetAlpha(0.5f);
    Draw();
    EXPECT_NEAR(At({0, 0}).g, 128, 2);
    screen.Get<CanvasGroup>()->SetAlpha(0);
    Draw();
    EXPECT_EQ(At({0, 0}), Color32(0, 0, 0));

    screen.Get<CanvasGroup>()->SetAlpha(1);
    AddSprite("button", {}, RED).Owner().SetParent(&screen, false);
    Draw();
    EXPECT_EQ(At({0, 0}), Color32(RED)) << "the screen is drawn in front of its world";
}

TEST_F(CameraTest, ConvertsPointsAndDetectsVisibleBoxes) {
    Node& node = camera.Owner();
    node.SetLocalPosition({100, 50});
    node.SetLocalRotation(90);
    camera.SetOrthographicSize(284);
    AddSprite("sprite", {120, 50}, RED);
    Draw();
    const View view = camera.GetView();
    // The camera is rotated anticlockwise, so the scene appears rotated clockwise. It appears twice as large
    // because the camera sees only half of the usual height.
    const Vec2 screen = view.ToScreen({120, 50});
    // The sprite is 20 units to the right of the camera. The rotation turns that into 20 units
    // down, and 2 pixels per unit give 40 pixels below the middle, (320, 568).
    EXPECT_NEAR(screen.x, 320, 0.01);
    EXPECT_NEAR(screen.y, 568 - 40, 0.01);
    // Rows of the picture count from the top but screen points from the bottom, hence + 40 here.
    EXPECT_EQ(picture.At(320, 568 + 40), Color32(RED));

    Node& plane = engine.GetScene().Create("plane");
    plane.SetLocalPosition({7, 8, 3});
    const std::optional<Vec3> point = camera.PointOnPlane(plane, screen);
    ASSERT_TRUE(point);
    EXPECT_NEAR(point->x, 120, 0.01);
    EXPECT_NEAR(point->y, 50, 0.01);
    EXPECT_EQ(point->z, 3);
    // Without any extent along x, the plane is only a line, and no point is returned.
    plane.SetLocalScale({0, 1, 1});
    EXPECT_FALSE(camera.PointOnPlane(plane, screen));

    // The camera sees 568 units along the scene's x axis and 320 along its y axis.
    EXPECT_TRUE(camera.Sees({{375, 50}, {20, 20}}));
    // Around (100, 50), this is x from -184 to 384 and y from -110 to 210. A box starts at its
    // lower left corner, so one at 375 still reaches in, while 390 and 215 are beyond the edges.
    EXPECT_FALSE(camera.Sees({{390, 50}, {20, 20}}));
    EXPECT_FALSE(camera.Sees({{100, 215}, {20, 20}}));
}

}  // namespace
}  // namespace engine
