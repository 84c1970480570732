/*
 * Tests how large the canvas is in units on various screens, how a nested canvas finds its root,
 * and when a `CanvasGroup` notifies the nodes below it. The tests change the display or the nodes
 * of the fixture and read the resulting sizes and states directly, without looking at pixels.
 */
#include "engine/canvas/CanvasGroup.h"
#include "tests/engine/canvas/CanvasFixture.h"

namespace engine {
namespace {

using CanvasTest = CanvasFixture;

TEST_F(CanvasTest, FitsTheScreenAfterEachResize) {
    struct Case {
        int width, height;
        Vec2 units;
    };
    Node& stretched = canvas.AddChild("stretched");
    stretched.SetAnchors({0, 0}, {1, 1});
    // At least 640 x 1136 units have to fit, so the smaller ratio is the scale. For 1600 x 2560
    // that is 2560 / 1136 = 2.2535 rather than 1600 / 640 = 2.5, and 1600 / 2.2535 gives a width
    // of 710.
    for (const Case& c : {Case{640, 1136, {640, 1136}}, Case{1080, 2340, {640, 1386.6667f}},
                          Case{1600, 2560, {710, 1136}}, Case{720, 1280, {640, 1137.7778f}}}) {
        SCOPED_TRACE(c.width);
        display.Resize(c.width, c.height);
        engine.Step();
        EXPECT_NEAR(stretched.Size().x, c.units.x, 0.01f);
        EXPECT_NEAR(stretched.Size().y, c.units.y, 0.01f);
        EXPECT_EQ(canvas.WorldPosition(), Vec3());

        const View view = View::Main();
        const Vec2 screen{static_cast<float>(c.width), static_cast<float>(c.height)};
        EXPECT_EQ(view.ToScreen({0, 0}), screen / 2);
        EXPECT_EQ(view.ToScene({0, 0}), -screen / (2 * view.toScreen.x.x));
        EXPECT_TRUE(view.Contains(canvas, {1, 1}));
        EXPECT_FALSE(view.Contains(canvas, screen + Vec2{1, 1}));
    }
}

TEST_F(CanvasTest, SafeAreaExcludesInsets) {
    display.Resize(1280, 2272);
    display.SetSafeInsets({.top = 100, .bottom = 50});
    // Insets are in pixels. At a scale of 2 they take 50 units from the top and 25 from the
    // bottom: 568 - 50 = 518 and -568 + 25 = -543.
    const Rect safe = canvas.Get<Canvas>()->SafeArea();
    EXPECT_EQ(safe.Min(), Vec2(-320, -543));
    EXPECT_EQ(safe.Max(), Vec2(320, 518));
}

TEST_F(CanvasTest, NestedCanvasFindsItsRoot) {
    Node& middle = canvas.AddChild("middle");
    Canvas& inner = middle.AddChild("inner").Add<Canvas>();
    EXPECT_EQ(&inner.Root(), canvas.Get<Canvas>());
    EXPECT_FALSE(inner.IsRoot());
    EXPECT_TRUE(inner.Root().IsRoot());
}

class Listener : public Component, public IGroupChanged {
public:
    // Asks during the notification, so the new state must already be in force by then.
    void OnGroupChanged() override { seen.push_back(CanvasGroup::IsInteractable(Owner())); }
    std::vector<bool> seen;
};

TEST_F(CanvasTest, GroupNotifiesNodesBelowWhenInteractableChanges) {
    Node& outer = canvas.AddChild("outer");
    Node& inner = outer.AddChild("inner");
    Listener& listener = inner.Add<Listener>();
    CanvasGroup& group = outer.Add<CanvasGroup>();
    listener.seen.clear();
    group.SetInteractable(false);
    // Neither a repeated value nor a new alpha may notify, so one entry is expected.
    group.SetInteractable(false);
    group.SetAlpha(0.5f);
    EXPECT_EQ(listener.seen, std::vector<bool>({false}));
    CanvasGroup& own = inner.Add<CanvasGroup>();
    own.SetIgnoresParentGroups(true);
    EXPECT_TRUE(listener.seen.back());
    // Once disabled, this group no longer shields the node from `outer`.
    own.SetEnabled(false);
    EXPECT_FALSE(listener.seen.back());
    Destroy(group);
    EXPECT_TRUE(listener.seen.back());
}

}  // namespace
}  // namespace engine
