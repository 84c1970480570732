/*
 * Checks how a node's anchors, pivot, offsets and parent determine its place in the world. The y
 * axis points up and a parent without further settings is centred on the origin, so a size of 200
 * by 100 spans -100 to 100 and -50 to 50. The expected numbers follow from that. Several tests
 * read a placement, change an ancestor and read again, so that an outdated result would show.
 */
#include <gtest/gtest.h>

#include "engine/core/Node.h"

namespace engine {
namespace {

void ExpectNear(Vec2 actual, Vec2 expected) {
    EXPECT_NEAR(actual.x, expected.x, 1e-3);
    EXPECT_NEAR(actual.y, expected.y, 1e-3);
}

// The size is the distance between the anchors plus the size delta, and the anchored position
// leads from the anchors to the pivot. For "upper left" the anchor is (-100, 50) and the pivot
// (-97, 46); half of 20 by 10 to the right and down gives the centre (-87, 41).
TEST(Transform, AnchorsDeterminePositionAndSize) {
    Node parent("parent");
    parent.SetSize({200, 100});
    Node& child = parent.AddChild("child");
    struct Case {
        const char* name;
        Vec2 min, max, pivot, sizeDelta, anchored;
        Vec2 size, center;
    } cases[] = {
        {"centred", {.5f, .5f}, {.5f, .5f}, {.5f, .5f}, {20, 10}, {5, 0}, {20, 10}, {5, 0}},
        {"upper left", {0, 1}, {0, 1}, {0, 1}, {20, 10}, {3, -4}, {20, 10}, {-87, 41}},
        {"stretched with a margin of 10", {0, 0}, {1, 1}, {.5f, .5f}, {-20, -20}, {0, 0}, {180, 80}, {0, 0}},
        {"bottom strip", {0, 0}, {1, 0}, {.5f, 0}, {0, 30}, {0, 0}, {200, 30}, {0, -35}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        child.SetAnchors(c.min, c.max);
        child.SetPivot(c.pivot);
        child.SetSizeDelta(c.sizeDelta);
        child.SetAnchoredPosition(c.anchored);
        ExpectNear(child.Size(), c.size);
        ExpectNear(child.WorldBounds().Center(), c.center);
    }
}

TEST(Transform, MaxWidthLimitsStretchedNodesOfWideParents) {
    Node parent("parent");
    Node& child = parent.AddChild("child");
    Node& inner = child.AddChild("inner");
    // Both anchors lie on the right edge of the child, so the position of this node follows that
    // edge.
    inner.SetAnchors({1, 0}, {1, 1});
    const struct {
        const char* name;
        float parentWidth, anchorLeft, pivot;
        float left, right;
    } cases[] = {
        {"enough space", 1000, 0, .5f, -200, 200},    {"just as wide", 440, 0, .5f, -200, 200},
        {"too little space", 300, 0, .5f, -130, 130}, {"pivot on the left", 1000, 0, 0, -480, -80},
        {"not stretched", 1000, 1, .5f, 400, 1000},
    };
    // With margins of 20, a parent of 1000 leaves 960, which is cut to 400 around the pivot. A
    // pivot on the left keeps the left edge at -500 + 20 = -480. A parent of 300 leaves 260, below
    // the limit.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        child.SetMaxWidth(400);
        child.SetAnchors({c.anchorLeft, 0}, {1, 1});
        child.SetPivot({c.pivot, .5f});
        if (c.anchorLeft == 0) {
            child.SetOffsetMin({20, 0});
            child.SetOffsetMax({-20, 0});
        } else {
            // Without stretching the limit does not apply: the pivot lies at 500 + 200 = 700 and
            // the full width of 600 reaches from 400 to 1000.
            child.SetAnchoredPosition({200, 0});
            child.SetSizeDelta({600, 0});
        }
        // Nothing but the parent changes now, as when the player makes the window wider.
        inner.ToWorld();
        // The placement of the inner node was computed just before for the old width, so the
        // change has to reach it through two levels.
        parent.SetSize({c.parentWidth, 100});
        EXPECT_NEAR(child.WorldBounds().Min().x, c.left, 1e-3);
        EXPECT_NEAR(child.WorldBounds().Max().x, c.right, 1e-3);
        EXPECT_NEAR(inner.WorldPosition().x, c.right, 1e-3);
        EXPECT_NEAR(child.Size().y, 100, 1e-3);
    }
}

TEST(Transform, SettingAnOffsetMovesOnlyItsCorner) {
    Node parent("parent");
    parent.SetSize({200, 100});
    Node& child = parent.AddChild("child");
    child.SetAnchors({0, 0}, {1, 1});
    // An uneven pivot, so that moving one corner has to change both the anchored position and the
    // size delta to keep the other corner in place.
    child.SetPivot({.25f, 1});
    child.SetOffsetMin({10, 20});
    child.SetOffsetMax({-30, -5});
    ExpectNear(child.WorldBounds().Min(), {-90, -30});
    ExpectNear(child.WorldBounds().Max(), {70, 45});
    child.SetOffsetMin({0, 0});
    ExpectNear(child.WorldBounds().Min(), {-100, -50});
    ExpectNear(child.WorldBounds().Max(), {70, 45});
    // On a stretched axis this sets the final size, not an addition to the parent's 200.
    child.SetSize(0, 50);
    EXPECT_NEAR(child.Size().x, 50, 1e-3);
}

TEST(Transform, WorldPositionIsKeptWhenTheParentChanges) {
    Node root("root");
    Node& turned = root.AddChild("turned");
    turned.SetLocalPosition({100, 0, 2});
    turned.SetLocalRotation(90);
    turned.SetLocalScale(2);
    Node& child = turned.AddChild("child");
    child.SetLocalPosition({10, 0, 1});
    // The offset of 10 is doubled and turned by 90 degrees into (0, 20). The depth is 2 + 1 = 3:
    // the scale does not affect it.
    ExpectNear(child.WorldPosition().XY(), {100, 20});
    EXPECT_EQ(child.WorldPosition().z, 3);
    child.SetWorldPosition({0, 0, 0});
    ExpectNear(child.WorldPosition().XY(), {0, 0});

    Node& other = root.AddChild("other");
    other.SetLocalScale(.5f);
    child.SetParent(&other);
    ExpectNear(child.WorldPosition().XY(), {0, 0});
    EXPECT_NEAR(child.WorldRotation(), 90, 1e-3);
    // The world scale of 2 is kept under a parent of 0.5, so the local scale becomes 2 / 0.5 = 4.
    EXPECT_NEAR(child.LocalScale().x, 4, 1e-3);

    const std::uint32_t version = child.PlacementVersion();
    child.ToWorld();
    root.SetLocalPosition({1, 0});
    // Moving an ancestor two levels up changes the version too.
    EXPECT_NE(child.PlacementVersion(), version);
    ExpectNear(child.WorldPosition().XY(), {1, 0});
}

}  // namespace
}  // namespace engine
