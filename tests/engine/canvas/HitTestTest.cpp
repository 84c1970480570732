/*
 * Tests which nodes a tap at a point reaches, and in which order. The fixture builds three
 * overlapping images; the tests change them or add groups, clips, masks and canvases, and compare
 * the names returned by `Hits`. No frame is run in between, so hit tests have to reflect changes
 * at once.
 */
#include "engine/canvas/HitTest.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasHits.h"
#include "engine/canvas/ClipRect.h"
#include "engine/canvas/Mask.h"
#include "tests/engine/canvas/CanvasFixture.h"

namespace engine {
namespace {

class HitTestTest : public CanvasFixture {
protected:
    /// Returns the names of all objects that stop a tap at a point of the scene, the frontmost first.
    std::string Hits(Vec2 point) {
        // Each name is followed by a space, so names must not contain spaces themselves: the part
        // before the first space is compared with the single result of `HitTest`. Without hits,
        // both are empty.
        std::string names;
        for (const Node* node : HitTestAll(View::Main().ToScreen(point))) names += node->Name() + " ";
        const Node* first = HitTest(View::Main().ToScreen(point));
        EXPECT_EQ(names.substr(0, names.find(' ')), first ? first->Name() : "");
        return names;
    }

    Image& AddNamed(Node& parent, std::string name, Vec2 position, Vec2 size) {
        Image& image = AddArea(parent, position, size, {});
        image.Owner().SetName(std::move(name));
        return image;
    }

    Image& back = AddNamed(canvas, "back", {0, 0}, {400, 400});
    Image& panel = AddNamed(canvas, "panel", {0, 0}, {200, 200});
    // Wider than its panel: at x = 140 a tap is beyond the panel, which ends at 100, but still on
    // the button, which ends at 150.
    Image& button = AddNamed(panel.Owner(), "button", {0, 0}, {300, 50});
};

TEST_F(HitTestTest, HitsOnlyVisibleTapTargetsFrontmostFirst) {
    EXPECT_EQ(Hits({0, 0}), "button panel back ");
    EXPECT_EQ(Hits({140, 0}), "button back ");
    EXPECT_EQ(Hits({250, 0}), "");

    button.SetAlpha(0);
    EXPECT_EQ(Hits({0, 0}), "button panel back ") << "invisible graphics stop taps, too";
    button.SetTapTarget(false);
    EXPECT_EQ(Hits({0, 0}), "panel back ");
    // Disables only the image of the panel, not its node.
    panel.SetEnabled(false);
    EXPECT_EQ(Hits({0, 0}), "back ");
    panel.SetEnabled(true);
    back.Owner().SetAsLastSibling();
    EXPECT_EQ(Hits({0, 0}), "back panel ");
    back.Owner().SetActive(false);
    EXPECT_EQ(Hits({0, 0}), "panel ");
    panel.Owner().SetLocalScale({0, 1, 1});
    EXPECT_EQ(Hits({0, 0}), "") << "scaled to zero";
}

TEST_F(HitTestTest, GroupsThatDoNotBlockRaycastsLetTapsThrough) {
    CanvasGroup& group = panel.Owner().Add<CanvasGroup>();
    group.SetAlpha(0);
    EXPECT_EQ(Hits({0, 0}), "button panel back ");
    group.SetBlocksRaycasts(false);
    EXPECT_EQ(Hits({0, 0}), "back ");
    // The button leaves the influence of the panel's group and stops taps again, while the panel
    // still lets them through.
    button.Owner().Add<CanvasGroup>().SetIgnoresParentGroups(true);
    EXPECT_EQ(Hits({0, 0}), "button back ");
}

TEST_F(HitTestTest, ClippedAndMaskedPartsAreNotHit) {
    ClipRect& clip = panel.Owner().Add<ClipRect>();
    EXPECT_EQ(Hits({140, 0}), "back ");
    Destroy(clip);
    EXPECT_EQ(Hits({140, 0}), "button back ");
    panel.Owner().Add<Mask>();
    // The mask limits hits to the panel's rectangle, as the clip did before.
    EXPECT_EQ(Hits({140, 0}), "back ");
    EXPECT_EQ(Hits({0, 0}), "button panel back ");
}

TEST_F(HitTestTest, NestedCanvasIsHitOnlyWithACanvasHitsComponent) {
    panel.Owner().Add<ClipRect>();
    AddNamed(canvas, "cover", {0, 0}, {400, 400});
    Canvas& lift = button.Owner().Add<Canvas>();
    lift.SetOverrideSorting(true);
    lift.SetSortingOrder(5);
    // The button is missing, although its canvas is sorted in front of the cover. It can be hit
    // again once its node has a `CanvasHits`.
    EXPECT_EQ(Hits({0, 0}), "cover panel back ");
    CanvasHits& hits = button.Owner().Add<CanvasHits>();
    EXPECT_EQ(Hits({140, 0}), "button cover back ") << "the clip no longer applies";
    Destroy(hits);
    // Without its own canvas, the button is back in the order of its panel, and so behind the
    // cover.
    Destroy(lift);
    EXPECT_EQ(Hits({0, 0}), "cover button panel back ");
}

}  // namespace
}  // namespace engine
