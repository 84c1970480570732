/*
 * Drives a scrolling list with simulated fingers and wheel notches and reads back how far its
 * content has moved. The fixture builds one vertical list on the canvas; tests about nested or
 * neighbouring lists build more with the same helper. Input goes in through the driver, which also
 * advances the frames, and results come out as the content's anchored y, the list's velocity or
 * clicks on a button inside. Exact distances rest on a drag threshold of 16 units that is taken
 * off the finger's movement, so 116 units of finger give 100 of scrolling.
 */
#include "engine/canvas/ScrollRect.h"

#include "engine/canvas/ClipRect.h"
#include "engine/canvas/SideScroll.h"
#include "tests/engine/canvas/WidgetFixture.h"

namespace engine {
namespace {

class ScrollRectTest : public WidgetFixture {
protected:
    // The base class and `list` are initialised before this body runs, so this first frame already
    // includes the whole list.
    ScrollRectTest() { driver.Step(); }

    ScrollRect& AddList(Node& parent, const std::string& name, Vec2 size, Vec2 contentSize) {
        Node& window = AddImage(parent, name, {}, size);
        window.Add<ClipRect>();
        Node& inside = Add(window, "Content", {}, contentSize);
        // Anchors and pivot are at the top left corner, so position zero shows the top of the
        // content and a positive y means scrolled down by that much.
        inside.SetAnchors({0, 1}, {0, 1});
        inside.SetPivot({0, 1});
        inside.SetAnchoredPosition({});
        ScrollRect& added = window.Add<ScrollRect>();
        added.SetContent(&inside);
        return added;
    }

    float Offset() { return list.Content()->AnchoredPosition().y; }

    /// A list with a height of 500 units. Its content is 1500 units high and scrolled to its top.
    ScrollRect& list = AddList(canvas, "List", {400, 500}, {400, 1500});
};

TEST_F(ScrollRectTest, PressOnButtonEitherTapsOrScrolls) {
    // The content's centre is 750 below its top, so 500 above it puts the button 250 below the
    // top, in the middle of the visible part.
    Button& button = AddButton(*list.Content(), "Row", {0, 500});
    const auto clicks = CountCalls(button.Clicked());
    driver.Press("Row");
    driver.Move({0, 8});
    driver.Release();
    EXPECT_EQ(*clicks, 1) << "a small movement is still a tap";
    EXPECT_EQ(Offset(), 0);

    driver.Drag("List", {0, 150});
    EXPECT_EQ(*clicks, 1);
    EXPECT_NEAR(Offset(), 134, 0.1f) << "the finger's movement minus the drag threshold";
    driver.Wait(0.3f);
    EXPECT_FALSE(list.IsDragged());
    EXPECT_EQ(list.Velocity(), Vec2()) << "the list doesn't roll on after a pause";
}

TEST_F(ScrollRectTest, ScrollsEquallyFarAtEveryFrameRate) {
    std::vector<float> ways;
    for (const int framesAtOnce : {1, 4}) {
        list.SetNormalizedPosition(1, 1);
        driver.Step();
        driver.Swipe("List", {0, 120});
        const float start = Offset();
        // Both passes cover the same time: 240 steps of one frame, or 60 steps of four frames
        // each.
        driver.Step(240 / framesAtOnce, Driver::FRAME_SECONDS * static_cast<float>(framesAtOnce));
        ways.push_back(Offset() - start);
        EXPECT_EQ(list.Velocity(), Vec2());
    }
    EXPECT_GT(ways[0], 200);
    EXPECT_NEAR(ways[0], ways[1], 5);
}

TEST_F(ScrollRectTest, ContentKeepsTheSpeedOfTheLiftedFinger) {
    // 24 movements at 120 per second take 0.2 s, so an even way of 160 units means 800 units per
    // second. The other ways must leave no speed: one slows to a standstill, one peaks at 259.2
    // units and slips back to 256, and one rests for 0.05 s before the lift.
    constexpr double TOUCH_SECONDS = 1.0 / 120;
    constexpr int TOUCHES = 24;
    const struct {
        const char* what;
        /// Returns how far the finger has moved, in units, at a moment from 0 (the touch) to 1 (its last
        /// movement).
        float (*way)(float);
        double rest;
        float speed;
    } cases[] = {
        {"even", [](float t) { return 160 * t; }, 0, 800},
        {"brakes", [](float t) { return 160 * t * (2 - t); }, 0, 0},
        {"turns back a little", [](float t) { return 320 * t * (1.8f - t); }, 0, 0},
        {"rests", [](float t) { return 160 * t; }, 0.05, 0},
    };
    for (const auto& [what, way, rest, speed] : cases) {
        // Events have their own times, so the result is the same even if a frame takes as long as the whole
        // movement.
        for (const double frame : {1.0 / 120, 1.0 / 30, 0.3}) {
            // Starting halfway leaves 500 units of room on either side, so neither end of the list
            // can affect the movement.
            list.SetNormalizedPosition(1, 0.5f);
            double now = 0;
            for (int i = 0; i <= TOUCHES + 1; ++i) {
                const bool isLast = i > TOUCHES;
                const double time = TOUCH_SECONDS * std::min(i, TOUCHES) + (isLast ? rest : 0);
                // Runs the frames that end no later than this event. The event then falls into the
                // frame ending at now + frame, and its age is counted back from there. With frames
                // of 0.3 s, everything arrives in a single frame: the touch is 0.3 s old and a
                // lift without rest 0.1 s old.
                for (; time >= now + frame; now += frame) driver.Step(1, static_cast<float>(frame));
                const float share = static_cast<float>(std::min(i, TOUCHES)) / TOUCHES;
                const InputKind kind = i == 0   ? InputKind::PointerDown
                                       : isLast ? InputKind::PointerUp
                                                : InputKind::PointerMove;
                driver.Get<Display>().Queue({.kind = kind,
                                             .secondsAgo = now + frame - time,
                                             .pointer = 1,
                                             .position = {320, 468 + way(share)}});
            }
            // The list already slows down in the first frame after the release, so calculate the speed that
            // it had before.
            driver.Step(1, static_cast<float>(frame));
            // The speed falls to 0.135 of itself per second, so this division undoes one frame of
            // slowing. After 0.3 s about 0.55 is left, and roughly 439 shown stands for 800.
            const float shown = list.Velocity().y / std::pow(0.135f, static_cast<float>(frame));
            EXPECT_NEAR(shown, speed, 20) << what << ", frames of " << frame << " s";
            driver.Wait(0.6f);
        }
    }
}

TEST_F(ScrollRectTest, LastFingerToStartDraggingMovesContent) {
    const auto send = [this](InputKind kind, int finger, float y) {
        driver.Send({.kind = kind, .pointer = finger, .position = {320, 468 + y}});
    };
    send(InputKind::PointerDown, 1, 0);
    send(InputKind::PointerMove, 1, 116);
    EXPECT_NEAR(Offset(), 100, 0.1f);
    send(InputKind::PointerDown, 2, 0);
    // The second finger takes over, and its 66 units less the threshold add 50. The first finger's
    // move to 160 is then ignored, and the second finger's next 50 units bring the total to 200.
    send(InputKind::PointerMove, 2, 66);
    send(InputKind::PointerMove, 1, 160);
    send(InputKind::PointerMove, 2, 116);
    EXPECT_NEAR(Offset(), 200, 0.1f);
    // Holding still before the lift leaves no speed to roll on with, which would spoil the exact
    // offsets.
    driver.Wait(0.1f);
    send(InputKind::PointerUp, 2, 116);
    // This move only sets where the first finger carries on from: the 50 units from 170 to 220
    // count, the 10 before them don't.
    send(InputKind::PointerMove, 1, 170);
    send(InputKind::PointerMove, 1, 220);
    EXPECT_NEAR(Offset(), 250, 0.1f) << "the first finger takes over again";
    driver.Wait(0.1f);
    send(InputKind::PointerUp, 1, 220);
    EXPECT_FALSE(list.IsDragged());
}

TEST_F(ScrollRectTest, DragThatStartsSidewaysStillScrolls) {
    Button& button = AddButton(*list.Content(), "Row", {}, {400, 1500});
    const auto clicks = CountCalls(button.Clicked());
    driver.Press("List");
    // This goes mostly sideways, where the content has no room, so the list stays put although 20
    // units upwards exceed the threshold. The next move turns upwards, and the same touch then
    // scrolls.
    driver.Move({60, 20});
    EXPECT_EQ(Offset(), 0);
    driver.Move({20, 116});
    driver.Wait(0.1f);
    driver.Release();
    EXPECT_NEAR(Offset(), 100, 5);
    EXPECT_EQ(*clicks, 0);
}

TEST_F(ScrollRectTest, KeepsScrollingWhileTimeScaleIsZero) {
    // Game time stands still from here on, so the list can roll only if it measures real time.
    driver.GetEngine().GetClock().SetTimeScale(0);
    driver.Swipe("List", {0, 120});
    const float start = Offset();
    driver.Wait(1);
    EXPECT_GT(Offset(), start + 100);
}

TEST_F(ScrollRectTest, TouchStopsScrollingListWithoutPressingButton) {
    Button& button = AddButton(*list.Content(), "Row", {}, {400, 1500});
    const auto clicks = CountCalls(button.Clicked());
    driver.Swipe("List", {0, 200});
    driver.Step();
    // The list is still rolling, so this touch is used up by stopping it. Only the second tap, on
    // a resting list, reaches the button.
    driver.TapAt(MiddleOnScreen(list.Owner()));
    EXPECT_EQ(*clicks, 0);
    const float held = Offset();
    driver.Wait(0.5f);
    EXPECT_EQ(Offset(), held);
    driver.TapAt(MiddleOnScreen(list.Owner()));
    EXPECT_EQ(*clicks, 1);
}

TEST_F(ScrollRectTest, SpringsBackOrStopsAtItsEnds) {
    driver.Press("List");
    driver.Move({0, -200});
    // Without resistance the content would follow the finger to -184.
    EXPECT_LT(Offset(), -50);
    EXPECT_GT(Offset(), -150) << "the edge resists";
    driver.Release();
    driver.Wait(1);
    EXPECT_NEAR(Offset(), 0, 0.01f);

    list.SetEdges(ScrollEdges::Clamped);
    driver.Press("List");
    driver.Move({0, -200});
    EXPECT_NEAR(Offset(), 0, 0.01f);
    driver.Release();
}

TEST_F(ScrollRectTest, ContentStaysUnderFingerWhenItGrowsDuringDrag) {
    driver.Press("List");
    driver.Move({0, -216});
    const float pulled = Offset();
    EXPECT_GT(pulled, -150);
    // The content grows to both sides of its pivot.
    list.Content()->SetPivot({0, 0.5f});
    list.Content()->SetSizeDelta({400, 3000});
    // The content now reaches 1500 units to both sides of its pivot, so neither end is near and
    // nothing resists: 10 units of finger give 10 of content. Recomputing from the finger's whole
    // movement would make it jump to -190.
    driver.Move({0, 10});
    EXPECT_NEAR(Offset(), pulled + 10, 0.1f);
    driver.Release();
}

TEST_F(ScrollRectTest, NormalizedPositionMatchesOffset) {
    EXPECT_EQ(list.NormalizedPosition(), Vec2(0, 1)) << "nothing to scroll sideways";
    const auto changes = CountCalls(list.ValueChanged());
    list.SetNormalizedPosition({0.5f, 0.25f});
    // 1 is the top and 0 the bottom, so 0.25 means three quarters of the 1000 units of room: 750.
    EXPECT_NEAR(Offset(), 750, 0.01f);
    EXPECT_NEAR(list.NormalizedPosition(1), 0.25f, 1e-5f);
    driver.Step(3);
    // One change gives one call, although three frames have passed.
    EXPECT_EQ(*changes, 1);

    list.Content()->SetSizeDelta({400, 100});
    driver.Wait(1);
    // An axis on which the content fits reports 0, so a short list does not report 1 even though
    // it rests at the top.
    EXPECT_EQ(list.NormalizedPosition(), Vec2());
    EXPECT_NEAR(Offset(), 0, 0.01f) << "a short list stays at the top";
    list.SetNormalizedPosition({1, 1});
    EXPECT_NEAR(Offset(), 0, 0.01f);
    list.SetContent(nullptr);
    EXPECT_EQ(list.NormalizedPosition(), Vec2());
    driver.Step();
}

TEST_F(ScrollRectTest, DragDirectionChoosesNestedScrollRect) {
    ScrollRect& row = AddList(*list.Content(), "Row", {400, 200}, {1000, 200});
    row.Owner().SetAnchoredPosition({0, 600});
    row.SetHorizontal(true);
    row.SetVertical(false);
    // The longer part of the movement decides. Both drags start on the row, but the sideways one
    // moves the row and the upward one the list around it.
    driver.Drag("Row", {-120, 30});
    EXPECT_LT(row.Content()->AnchoredPosition().x, -90);
    EXPECT_EQ(Offset(), 0);
    driver.Drag("Row", {-30, 120});
    EXPECT_GT(Offset(), 90);
}

TEST_F(ScrollRectTest, WheelScrollsOuterListWhenInnerIsAtItsEnd) {
    ScrollRect& inner = AddList(*list.Content(), "Inner", {400, 200}, {400, 250});
    inner.Owner().SetAnchoredPosition({0, 600});
    const InputEvent notch{
        .kind = InputKind::Wheel, .position = MiddleOnScreen(inner.Owner()), .wheel = {0, -1}};
    driver.Send(notch);
    // A notch is worth more than the 50 units of room that the inner list has. The remainder is
    // dropped rather than passed on; the outer list moves only with a notch that finds the inner
    // one already at its end.
    EXPECT_EQ(inner.Content()->AnchoredPosition().y, 50);
    EXPECT_EQ(Offset(), 0);
    driver.Send(notch);
    EXPECT_GT(Offset(), 0);
}

TEST_F(ScrollRectTest, CanBeScrolledFromTheSpaceBesideIt) {
    // Fills the strip from the left edge of the screen to x = 120, where the list begins.
    Node& space = AddImage(canvas, "Space", {-260, 0}, {120, 1000});
    space.Add<SideScroll>().SetContent(&canvas);
    ScrollRect& row = AddList(canvas, "Row", {400, 100}, {1000, 100});
    // The row spans 350 to 450 above the centre and the list ends at 250, so the pointer's height
    // tells the two apart.
    row.Owner().SetAnchoredPosition({0, 400});
    row.SetHorizontal(true);
    row.SetVertical(false);

    driver.Drag("Space", {0, 150});
    EXPECT_NEAR(Offset(), 134, 0.1f) << "the finger's movement minus the drag threshold";
    driver.Drag("Space", {-150, 0});
    EXPECT_NEAR(Offset(), 134, 0.1f);
    EXPECT_EQ(row.Content()->AnchoredPosition().x, 0) << "this list is further up";

    const Vec2 middle = MiddleOnScreen(space);
    driver.Send({.kind = InputKind::Wheel, .position = middle, .wheel = {0, -1}});
    EXPECT_NEAR(Offset(), 224, 0.1f);
    driver.Send({.kind = InputKind::Wheel, .position = middle + Vec2{0, 400}, .wheel = {0, -1}});
    EXPECT_NEAR(Offset(), 224, 0.1f) << "the pointer is above the list";

    driver.Swipe("Space", {0, 120});
    EXPECT_GT(list.Velocity().y, 0);
    driver.Press("Space");
    EXPECT_EQ(list.Velocity(), Vec2());
    driver.Release();
}

TEST_F(ScrollRectTest, CanBeDeactivatedOrDestroyedDuringDrag) {
    driver.Press("List");
    driver.Move({0, 100});
    list.Owner().SetActive(false);
    driver.Step();
    list.Owner().SetActive(true);
    driver.Move({0, 100});
    driver.Release();
    EXPECT_FALSE(list.IsDragged());
    driver.Press("List");
    driver.Move({0, 100});
    // From here on `list` must not be used, so the remaining steps go through the driver alone,
    // with the finger still down.
    Destroy(list.Owner());
    driver.Move({0, 100});
    driver.Release();
}

}  // namespace
}  // namespace engine
