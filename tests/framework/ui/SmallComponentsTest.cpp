/*
 * Checks easing curves, held and clicked buttons, copies made through ResourceManager, scrolling
 * to a row, and the safe area. The easing test works on plain values, while the other tests open a
 * template by name, let frames pass through the driver and then read the nodes. Their expected
 * numbers therefore depend on the template as well as on the code. The safe-area tests set up the
 * display before they open a template, and one of them changes it again to see the anchors follow.
 */
#include <cmath>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/stage/Particles.h"
#include "framework/ui/Positioning.h"
#include "framework/ui/ResourceManager.h"
#include "framework/ui/SafeArea.h"
#include "framework/ui/TweenEasing.h"
#include "framework/ui/VorlithButton.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

// The expected values can be recomputed by hand. EaseIn with rate 3 gives 0.5^3 = 0.125, and
// EaseOut with rate 0.8 gives 0.5^(1/0.8) = 0.42045. EaseOut with rate 0 has no such exponent and
// must give 1, as must a type outside the enum, here 42.
TEST(TweenEasing, ValuesFollowTheCurveOfTheType) {
    const struct {
        EasingType type;
        float rate;
        float time;
        float expected;
    } cases[] = {
        {EasingType::Linear, 1, 0.3f, 0.3f},
        {EasingType::EaseIn, 3, 0.5f, 0.125f},
        {EasingType::EaseOut, 0.8f, 0.5f, 0.42044821f},
        {EasingType::EaseOut, 0, 0.2f, 1},
        {EasingType::EaseInOut, 2, 0.25f, 0.125f},
        {EasingType::EaseInOut, 2, 0.75f, 0.875f},
        {EasingType::ElasticOut, 0.3f, 0, 0},
        {EasingType::ElasticOut, 0.3f, 1, 1},
        {EasingType::ElasticOut, 0.3f, 0.5f, 1.015625f},
        {EasingType::ElasticIn, 0.3f, 0.5f, -0.015625f},
        {EasingType::ElasticInOut, 0, 0.5f, 0.5f},
        {EasingType::BounceOut, 1, 1, 1},
        {EasingType::BounceOut, 1, 0.5f, 0.765625f},
        {EasingType::BounceInOut, 1, 0.25f, 0.1171875f},
        {EasingType::BackIn, 1, 0.5f, -0.0876975f},
        {EasingType::BackOut, 1, 0.5f, 1.0876975f},
        {EasingType::BackInOut, 1, 0.25f, -0.09968184f},
        {EasingType::BackInOut, 1, 0.75f, 1.09968184f},
        {EasingType::SineInOut, 1, 0.5f, 0.5f},
        {EasingType::ExponentialIn, 10, 0, 0},
        {EasingType::ExponentialIn, 10, 0.00001f, 0.00097663f},
        {EasingType::ExponentialOut, 10, 0.1f, 0.5f},
        {EasingType::ExponentialInOut, 10, 0.5f, 0.5f},
        {EasingType::AnimationCurve, 1, 0.4f, 0.4f},
        {static_cast<EasingType>(42), 1, 0.4f, 1},
    };
    // The tolerance of 1e-5 is tight enough to tell the two early ExponentialIn cases apart:
    // exactly 0 at time 0, but already about 2^-10 = 0.00098 just after it.
    for (const auto& [type, rate, time, expected] : cases)
        EXPECT_NEAR(TweenEasing::CreateSimple(type, rate).EasedValue(time), expected, 1e-5f)
            << "type " << static_cast<int>(type) << " at " << time;
    // Both keys of the curve have the value 2, so this also shows that a custom curve isn't
    // clamped to the range from 0 to 1.
    EXPECT_EQ(TweenEasing::CreateFromCurve(engine::Curve({{0, 2, 0, 0}, {1, 2, 0, 0}})).EasedValue(0.5f), 2);
}

class SmallComponentsTest : public UiFixture {};

// The two presses bracket the holding time: 0.5 seconds are too short and 1.1 seconds are enough.
// The first wait of 2 seconds comes after the release, so a hold that kept counting without a
// finger would be noticed.
TEST_F(SmallComponentsTest, HoldingRaisesTheEventOnceAndATapDoesNot) {
    Open("holding");
    driver.Step(2);
    driver.Press("Chest");
    driver.Wait(0.5f);
    driver.Release();
    driver.Wait(2);
    EXPECT_FALSE(driver.Sees("Rare chest"));

    driver.Press("Chest");
    driver.Wait(1.1f);
    EXPECT_TRUE(driver.Sees("Rare chest"));
    // With the time scale at 0, scaled time stands still, so the popup can close only if it counts
    // real time. The finger stays down until the end of the test, which is what lets the last
    // check catch a second opening.
    driver.GetEngine().GetClock().SetTimeScale(0);
    driver.Wait(0.6f);
    EXPECT_FALSE(driver.Sees("Rare chest")) << "it closes after half a second of real time";
    driver.GetEngine().GetClock().SetTimeScale(1);
    driver.Wait(3);
    EXPECT_FALSE(driver.Sees("Rare chest")) << "one touch opens it only once";
    driver.Release();
}

TEST_F(SmallComponentsTest, PressedButtonLooksNormalAfterItsGroupChanges) {
    engine::Node& canvas = Open("holding");
    auto& button = *canvas.Find("Buy")->Get<VorlithButton>();
    int first = 0, second = 0;
    button.SetOnlyClickedAction([&] { ++first; });
    // Replaces the action set above instead of adding to it, which is why the first counter must
    // still be 0 at the end.
    button.SetOnlyClickedAction([&] { ++second; });
    driver.Step(2);
    driver.Press("Buy");
    driver.Wait(0.3f);
    EXPECT_LT(button.Owner().LocalScale().x, 1);
    // Switching the group off and on again during the press must cancel the pressed look. The
    // scale has to be back at exactly 1 although the finger is released only later.
    canvas.Get<engine::CanvasGroup>()->SetInteractable(false);
    canvas.Get<engine::CanvasGroup>()->SetInteractable(true);
    driver.Wait(0.3f);
    EXPECT_EQ(button.Owner().LocalScale().x, 1);
    driver.Release();
    driver.Tap("Buy");
    EXPECT_EQ(first, 0);
    // At least one click is required, not exactly one, so the test leaves open whether the release
    // above counts as well as the tap.
    EXPECT_GE(second, 1);
    EXPECT_EQ(canvas.Find("Sparks")->Get<engine::Particles>()->StartColor().color,
              (engine::Color{0, 1, 0, 0.2f}))
        << "templates wire ColorParticles to buttons";
}

// Names are appended without a separator, so the exact result "Buy" proves a single notification
// that carries the name of the original. Subscribing before the template is opened shows that
// opening it isn't reported.
TEST_F(SmallComponentsTest, ResourceManagerReportsCopiesAndDestroysThem) {
    struct Listener : WeakTarget {
        void OnCopy(const std::string& name) { names += name; }
        std::string names;
    } listener;
    ResourceManager::GetInstance().AfterInstantiate().Subscribe<&Listener::OnCopy>(&listener);
    engine::Node& original = Open("holding");
    auto& copy = ResourceManager::Instantiate(*original.Find("Buy")->Get<VorlithButton>(), &original);
    EXPECT_EQ(copy.Owner().Parent(), &original);
    EXPECT_EQ(listener.names, "Buy");
    // The reference turns false as soon as its button is destroyed, without a frame in between.
    // The plain reference to the copy must not be used after that.
    const engine::Ref<VorlithButton> button(&copy);
    ResourceManager::Destroy(copy.Owner());
    EXPECT_FALSE(button);
}

// Row C has enough content around it to reach the middle of the view. Row A would need scrolling
// past the start, so the position stops at its limit of 1. A null target leaves the position as it
// was.
TEST_F(SmallComponentsTest, ScrollToCenterTargetCentersARowIfPossible) {
    engine::Node& canvas = Open("rows");
    driver.Step(2);
    auto* const view = canvas.Find("View")->Get<engine::ScrollRect>();
    using Positioning::Axis;
    Positioning::ScrollToCenterTarget(view, canvas.Find("View/Content/C"), Axis::Vertical);
    driver.Step();
    EXPECT_NEAR(canvas.Find("View/Content/C")->WorldBounds().Center().y,
                canvas.Find("View")->WorldBounds().Center().y, 0.01f);
    Positioning::ScrollToCenterTarget(view, canvas.Find("View/Content/A"), Axis::Vertical);
    EXPECT_EQ(view->NormalizedPosition(1), 1) << "the first row can't be scrolled to the middle";
    Positioning::ScrollToCenterTarget(view, nullptr, Axis::Vertical);
    EXPECT_EQ(view->NormalizedPosition(1), 1);
    EXPECT_EQ(Positioning::GetAxisCenter(view, canvas.Find("View/Content/A"), Axis::Horizontal), 0);
}

class SafeAreaTest : public UiFixture {
protected:
    // The expected values are in the order min x, min y, max x, max y, as fractions of the screen.
    void ExpectNear(const AnchorPair& pair, const std::array<float, 4>& expected) {
        const std::array<float, 4> got{pair.min.x, pair.min.y, pair.max.x, pair.max.y};
        for (std::size_t i = 0; i < 4; ++i) EXPECT_NEAR(got[i], expected[i], 0.00005f) << "at " << i;
    }
};

TEST_F(SafeAreaTest, ContentStaysInsideAndBackgroundsReachTheEdges) {
    auto& display = driver.Get<engine::Display>();
    display.Resize(1080, 2400);
    display.SetSafeInsets({.top = 120, .bottom = 80});
    engine::Node& canvas = Open("safe_area");
    driver.Step(2);
    SafeAreaManager& manager = *SafeAreaManager::Get();
    // The insets become fractions of the height: 80 / 2400 = 0.03333 at the bottom and 1 - 120 /
    // 2400 = 0.95 at the top. The screen area below mirrors them outwards, to -0.03333 and 1.05.
    ExpectNear(manager.CurrentSafeArea(), {0, 0.03333f, 1, 0.95f});
    ExpectNear(manager.CurrentScreenArea(), {0, -0.03333f, 1, 1.05f});

    const engine::Rect screen = canvas.WorldBounds();
    const engine::Rect safe = canvas.Find("Safe")->WorldBounds();
    EXPECT_NEAR(safe.Height(), screen.Height() * 2200 / 2400, 0.01f);
    const engine::Rect background = canvas.Find("Safe/Background")->WorldBounds();
    // The background lies inside the safe node but reaches one unit past the screen at both ends.
    EXPECT_NEAR(background.Min().y, screen.Min().y - 1, 0.01f);
    EXPECT_NEAR(background.Max().y, screen.Max().y + 1, 0.01f);

    // Without a notch, the safe area reaches the upper edge of the screen.
    display.SetSafeInsets({.bottom = 80});
    driver.Step();
    ExpectNear(manager.CurrentSafeArea(), {0, 0.03333f, 1, 1});
    EXPECT_NEAR(canvas.Find("Safe")->WorldBounds().Max().y, screen.Max().y, 0.01f);

    // The safe area has the same pixels as before, but the screen is longer.
    display.Resize(1080, 2500);
    // The safe height was 2400 - 80 = 2320 pixels and is now 2500 - 100 - 80 = 2320. Code that
    // compared only this size would miss the change, yet the fractions must become 80 / 2500 and 1
    // - 100 / 2500.
    display.SetSafeInsets({.top = 100, .bottom = 80});
    driver.Step();
    ExpectNear(manager.CurrentSafeArea(), {0, 0.032f, 1, 0.96f});
}

TEST_F(SafeAreaTest, MarginsCanBeWidenedOrIgnored) {
    auto& display = driver.Get<engine::Display>();
    display.Resize(1080, 2400);
    display.SetSafeInsets({.left = 54, .top = 120, .bottom = 80});
    Open("safe_margins");
    driver.Step(2);
    // The left margin is 54 / 1080 = 0.05. The bottom is 100 / 2400 = 0.041667 instead of 80 /
    // 2400, so it is wider than the inset, and the top inset of 120 pixels has no effect.
    ExpectNear(SafeAreaManager::Get()->CurrentSafeArea(), {0.05f, 0.041667f, 1, 1});
}

}  // namespace
}  // namespace framework
