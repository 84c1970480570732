/*
 * Tests how buttons and toggles respond to touches, using a driver that sends input to a running
 * scene and lets frames pass. The fixture gives each test a fresh button and a counter of its
 * clicks. The button tests press, move and release fingers, then compare the scale of the button's
 * node, which shows whether it is pressed, and the number of clicks. A table of tap series covers
 * which of several quick taps a button accepts. The remaining tests use the same fixture for the
 * pointer and key state of the event system and for toggles and their groups.
 */
#include "engine/canvas/Button.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Toggle.h"
#include "engine/core/Log.h"
#include "tests/engine/canvas/WidgetFixture.h"
#include "tests/program/ExpectedExceptions.h"

namespace engine {
namespace {

class ButtonTest : public WidgetFixture {
protected:
    /// Whether the player can see that the button is pressed.
    bool LooksPressed() { return button.Owner().LocalScale().x < 0.96f; }

    Button& button = AddButton(canvas, "Button");
    // Has to stay below `button`, since members are initialised in the order of their declaration.
    // The count is shared, so it can still be read after the button has been destroyed.
    std::shared_ptr<int> clicks = CountCalls(button.Clicked());
};

TEST_F(ButtonTest, LooksPressedWhileTheFingerIsOnIt) {
    driver.Press("Button");
    // The shrinking has only begun, so any scale below 1 will do here. `LooksPressed` needs less
    // than 0.96, which is checked 0.1 seconds later.
    EXPECT_LT(button.Owner().LocalScale().x, 1) << "it reacts in the frame of the touch";
    driver.Wait(0.1f);
    EXPECT_TRUE(LooksPressed());
    // Moves are relative, so the finger leaves the button here and the opposite move below brings
    // it back. The press survives this: the release over the button still counts as a click.
    driver.Move({0, 200});
    driver.Wait(0.2f);
    EXPECT_FALSE(LooksPressed());
    driver.Move({0, -200});
    driver.Wait(0.1f);
    EXPECT_TRUE(LooksPressed());
    driver.Release();
    driver.Wait(0.2f);
    EXPECT_EQ(button.Owner().LocalScale().x, 1);
    EXPECT_EQ(*clicks, 1);

    driver.Press("Button");
    driver.Move({0, 200});
    driver.Release();
    // The 1 is the click from the first half of the test; this release must not add another.
    EXPECT_EQ(*clicks, 1) << "released elsewhere";
}

TEST_F(ButtonTest, ShowsEvenTheShortestTap) {
    const Vec2 middle = MiddleOnScreen(button.Owner());
    Display& display = driver.Get<Display>();
    // Both events are queued before the next `Step`, so the finger is up again before a frame
    // could show it on the button.
    display.Queue({.kind = InputKind::PointerDown, .pointer = 1, .position = middle});
    display.Queue({.kind = InputKind::PointerUp, .pointer = 1, .position = middle});
    // The pressed look may be brief, so the test keeps the smallest scale of 30 frames instead of
    // looking at one moment.
    float smallest = 1;
    for (int i = 0; i < 30; ++i) {
        driver.Step();
        smallest = std::min(smallest, button.Owner().LocalScale().x);
    }
    EXPECT_EQ(*clicks, 1);
    EXPECT_LT(smallest, 0.96f);
    EXPECT_EQ(button.Owner().LocalScale().x, 1);
}

TEST_F(ButtonTest, StaysPressedWhenItShrinksAwayFromFinger) {
    // This point has to be so close to the side that it is on the button at full size but no
    // longer when the button has shrunk.
    const Vec2 edge = MiddleOnScreen(button.Owner()) + Vec2{99, 0};
    driver.Send({.kind = InputKind::PointerDown, .pointer = 1, .position = edge});
    // A button that compared the finger with its shrunken rectangle would let go, grow, and be
    // pressed again. Checking each frame finds even a short return to full size.
    for (int i = 0; i < 30; ++i) {
        driver.Step();
        EXPECT_LT(button.Owner().LocalScale().x, 1);
    }
    driver.Send({.kind = InputKind::PointerUp, .pointer = 1, .position = edge});
    EXPECT_EQ(*clicks, 1);
}

TEST_F(ButtonTest, DoesNotFlickerWhileFingerRestsJustOutside) {
    driver.Press("Button");
    driver.Move({0, 54});
    driver.Wait(0.2f);
    // Either look would be fine while the finger rests here, so the test doesn't say which one it
    // expects. It only demands that the scale has settled and stays exactly the same.
    const float resting = button.Owner().LocalScale().x;
    for (int i = 0; i < 30; ++i) {
        driver.Step();
        EXPECT_EQ(button.Owner().LocalScale().x, resting);
    }
    driver.Move({0, -54});
    driver.Release();
    EXPECT_EQ(*clicks, 1);
}

TEST_F(ButtonTest, IgnoresTapsWhileItOrAGroupAboveIsNotInteractable) {
    CanvasGroup& group = canvas.Add<CanvasGroup>();
    const Vec2 middle = MiddleOnScreen(button.Owner());
    group.SetInteractable(false);
    driver.TapAt(middle);
    // The group is interactable again before the button is turned off, so each of the two ignored
    // taps has just one cause.
    group.SetInteractable(true);
    button.SetInteractable(false);
    driver.TapAt(middle);
    EXPECT_EQ(*clicks, 0);
    button.SetInteractable(true);
    // Shows that the same position does hit the button, so the taps before were ignored and didn't
    // just miss.
    driver.TapAt(middle);
    EXPECT_EQ(*clicks, 1);
}

TEST_F(ButtonTest, PressEndsWhenNodeIsDeactivatedOrDestroyed) {
    driver.Press("Button");
    driver.Wait(0.1f);
    button.Owner().SetActive(false);
    driver.Step();
    // The scale is checked without another frame, so the button must not come back still looking
    // pressed. The finger is still down, and its release must not click the reactivated button
    // either.
    button.Owner().SetActive(true);
    EXPECT_EQ(button.Owner().LocalScale().x, 1);
    driver.Release();
    EXPECT_EQ(*clicks, 0);

    driver.Press("Button");
    // From here on `button` must not be used; only the shared count is left to show that the
    // release had no effect.
    Destroy(button.Owner());
    driver.Release();
    EXPECT_EQ(*clicks, 0);
}

TEST_F(ButtonTest, ExceptionInListenerDoesNotAffectOtherButtons) {
    tests::ExpectExceptions();
    // This setting isn't part of the fixture, so the test has to restore it at the end.
    // `EXPECT_EQ` goes on after a failure, so the last line is reached even then.
    log::SetEcho(false);
    Button& other = AddButton(canvas, "Other", {0, 200});
    const auto otherClicks = CountCalls(other.Clicked());
    button.Clicked().Subscribe([] { throw std::runtime_error("a fault in the game"); });
    driver.Tap("Button");
    driver.Tap("Other");
    EXPECT_EQ(*otherClicks, 1);
    log::SetEcho(true);
}

/// A series of quick taps at the same position.
struct QuickTaps {
    const char* what;
    Button::Commits commits;
    /// The object that the first tap hits. After this tap, the button appears, unless it is already there.
    enum { Nothing, AnotherButton, TheButton } first;
    /// Whether each accepted tap shows something new under the finger, such as the next gift or sentence.
    bool isNewEachTime;
    float secondsApart;
    /// The expected result of each tap: ! if it is accepted, . if it is ignored.
    std::string_view accepted;
};
using enum Button::Commits;
// In the first row, taps begin at 0, 0.2, 0.4 and 0.6 seconds. The first hits the other button,
// the next two come too soon after the change, and the fourth is accepted: "...!". With `Once`,
// ignored taps prolong the wait: at 0.6 seconds apart all ten are accepted, but at 0.3 only the
// first, although the last one begins 2.7 seconds later. With `Lightly`, "!.!.!.!" shows that an
// ignored tap doesn't hold up the next one.
constexpr QuickTaps QUICK_TAPS[] = {
    {"a double tap doesn't reach the button below", No, QuickTaps::AnotherButton, false, 0.2f, "...!"},
    {"the next screen's back button", No, QuickTaps::AnotherButton, false, 0.4f, ".!!"},
    {"impatient taps until a page appears", No, QuickTaps::Nothing, false, 0.33f, ".!!!"},
    {"turning page after page", No, QuickTaps::TheButton, true, 0.2f, "!!!!"},
    {"a double tap doesn't skip a sentence", Lightly, QuickTaps::TheButton, true, 0.2f, "!."},
    {"sentences, three a second", Lightly, QuickTaps::TheButton, true, 0.33f, "!.!.!.!"},
    {"sentences, two a second", Lightly, QuickTaps::TheButton, true, 0.5f, "!!!!!!!"},
    {"a window that opens by itself", Lightly, QuickTaps::Nothing, false, 0.33f, "..!"},
    {"a window that follows another one", Lightly, QuickTaps::AnotherButton, false, 0.33f, "..!"},
    {"a slow double tap accepts one application", Once, QuickTaps::TheButton, true, 0.5f, "!."},
    {"applications that move up", Once, QuickTaps::TheButton, true, 0.6f, "!!!!!!!!!!"},
    {"applications that move up, too quickly", Once, QuickTaps::TheButton, true, 0.3f, "!........."},
    {"a double tap buys once", Once, QuickTaps::TheButton, false, 0.2f, "!."},
    {"buying the same thing repeatedly", Once, QuickTaps::TheButton, false, 0.45f, "!!!!!"},
    {"taps that begin before a decision appears", Once, QuickTaps::Nothing, false, 0.33f, "....!"},
    {"a price below a window that closes", Once, QuickTaps::AnotherButton, false, 0.3f, ".........."},
    {"a price that has been visible for 15 seconds", Once, QuickTaps::AnotherButton, false, 0.4f,
     "......................................!."},
    {"rolling the dice quickly", Often, QuickTaps::TheButton, false, 0.15f, "!!!!!!!!!!"},
    {"dice below a window that closes", Often, QuickTaps::AnotherButton, false, 0.3f, ".........."},
};

TEST_F(ButtonTest, AcceptsQuickTapsOnlyIfMeantForIt) {
    Button& other = AddButton(canvas, "Other");
    bool isAccepted = false;
    bool isNewEachTime = false;
    button.Clicked().Subscribe([&] {
        isAccepted = true;
        // Marks the content as new from within the click, as a game would do when it shows the
        // next sentence in the same place.
        if (isNewEachTime) Button::MarkAsNew(button.Owner());
    });
    const Vec2 finger = MiddleOnScreen(button.Owner());
    for (const QuickTaps& taps : QUICK_TAPS) {
        button.SetCommits(taps.commits);
        isNewEachTime = taps.isNewEachTime;
        other.Owner().SetActive(taps.first == QuickTaps::AnotherButton);
        button.Owner().SetActive(taps.first == QuickTaps::TheButton);
        // Wait until buttons assume that the player has noticed everything on the screen. This takes up to 15
        // seconds.
        driver.Wait(16);
        std::string accepted;
        // The expected string also sets the number of taps. At 0.4 seconds apart, passing 15
        // seconds takes about 38 of them, hence the long row in the table.
        while (accepted.size() < taps.accepted.size()) {
            constexpr float TOUCH_SECONDS = 0.08f;
            isAccepted = false;
            driver.Send({.kind = InputKind::PointerDown, .pointer = 1, .position = finger});
            // A frame is subtracted here and in the wait below to make up for the two calls of
            // `Send`, so that `secondsApart` is the time from one press to the next.
            driver.Wait(TOUCH_SECONDS - Driver::FRAME_SECONDS);
            driver.Send({.kind = InputKind::PointerUp, .pointer = 1, .position = finger});
            accepted += isAccepted ? '!' : '.';
            // Matters after the first tap, when the button takes the place of the other one or of
            // nothing. Later rounds set the same state again.
            other.Owner().SetActive(false);
            button.Owner().SetActive(true);
            driver.Wait(taps.secondsApart - TOUCH_SECONDS - Driver::FRAME_SECONDS);
        }
        EXPECT_EQ(accepted, taps.accepted) << taps.what;
    }
}

TEST_F(ButtonTest, TwoFingersPressTwoButtons) {
    Button& other = AddButton(canvas, "Other", {0, 200});
    const auto otherClicks = CountCalls(other.Clicked());
    EventSystem& events = driver.Get<EventSystem>();
    const auto send = [&](InputKind kind, int finger, const Button& target) {
        driver.Send({.kind = kind, .pointer = finger, .position = MiddleOnScreen(target.Owner())});
    };
    send(InputKind::PointerDown, 1, button);
    EXPECT_TRUE(events.WentDown(PointerButton::Left));
    send(InputKind::PointerDown, 2, other);
    // The second finger counts as the right button, and the press of the first was reported only
    // in its own frame. The pointer position also stays with the first finger.
    EXPECT_FALSE(events.WentDown(PointerButton::Left));
    EXPECT_TRUE(events.IsHeld(PointerButton::Left) && events.IsHeld(PointerButton::Right));
    EXPECT_EQ(events.PointerPosition(), MiddleOnScreen(button.Owner()));
    send(InputKind::PointerUp, 1, button);
    send(InputKind::PointerUp, 2, other);
    EXPECT_FALSE(events.IsHeld(PointerButton::Left) || events.IsHeld(PointerButton::Right));
    EXPECT_EQ(*clicks, 1);
    EXPECT_EQ(*otherClicks, 1);
}

TEST_F(ButtonTest, BackKeyIsReportedForOneFrame) {
    const EventSystem& events = driver.Get<EventSystem>();
    driver.PressBack();
    EXPECT_TRUE(events.WentDown(Key::Escape));
    driver.Step();
    EXPECT_FALSE(events.WentDown(Key::Escape));
}

TEST_F(ButtonTest, ToggleRaisesValueChangedUnlessSetWithoutNotify) {
    Toggle& toggle = AddImage(canvas, "Toggle", {0, 200}, {80, 80}).Add<Toggle>();
    std::vector<bool> values;
    toggle.ValueChanged().Subscribe([&](bool isOn) { values.push_back(isOn); });
    driver.Tap("Toggle");
    // Only the first of these two calls changes the value, so only one of them is reported. The
    // silent change to on then makes the last tap report false.
    toggle.SetIsOn(false);
    toggle.SetIsOn(false);
    toggle.SetIsOnWithoutNotify(true);
    EXPECT_TRUE(toggle.IsOn());
    driver.Tap("Toggle");
    // The inner parentheses keep the macro from taking the commas between the braces as separators
    // of its arguments.
    EXPECT_EQ(values, (std::vector{true, false, false}));
}

TEST_F(ButtonTest, ToggleGroupKeepsAtMostOneToggleOn) {
    ToggleGroup& group = canvas.Add<ToggleGroup>();
    std::vector<Toggle*> toggles;
    for (const float x : {-200.0f, 0.0f, 200.0f}) {
        // The name is built before the toggle is added to the list, so the names run from Tab0 to
        // Tab2.
        toggles.push_back(
            &AddImage(canvas, "Tab" + std::to_string(toggles.size()), {x, 200}, {80, 80}).Add<Toggle>());
        toggles.back()->SetGroup(&group);
    }
    toggles[0]->SetIsOn(true);
    driver.Tap("Tab1");
    EXPECT_EQ(group.Active(), toggles[1]);
    EXPECT_FALSE(toggles[0]->IsOn());
    driver.Tap("Tab1");
    EXPECT_EQ(group.Active(), toggles[1]) << "one toggle has to be on";
    group.SetAllowsSwitchOff(true);
    driver.Tap("Tab1");
    EXPECT_EQ(group.Active(), nullptr);
    // While the canvas is inactive, two toggles can be turned on. The group has to settle this
    // when the canvas becomes active again.
    canvas.SetActive(false);
    toggles[0]->SetIsOn(true);
    toggles[2]->SetIsOn(true);
    canvas.SetActive(true);
    EXPECT_EQ(group.Active(), toggles[2]) << "the last one that was turned on while inactive";
}

}  // namespace
}  // namespace engine
