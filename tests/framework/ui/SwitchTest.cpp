/*
 * Checks that switches apply the values of a numbered state to their targets. One table-driven
 * test runs the switches of a shared template through state 0, state 1 and an undefined state,
 * reducing each target to a list of floats so that they can all be compared in the same way. The
 * other tests cover what surrounds a state: repeats, defaults, toggles, broadcasts, text
 * placeholders and animators that are switched off and on. A switch reports -1 until it has a
 * state.
 */
#include "engine/canvas/Toggle.h"
#include "engine/motion/animator/Animator.h"
#include "framework/ui/MultiSwitchAnimatorBool.h"
#include "framework/ui/MultiSwitchText.h"
#include "framework/ui/MultiSwitches.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

using engine::Node;

using Numbers = std::vector<float>;

Numbers Of(engine::Vec2 v) {
    return {v.x, v.y};
}
Numbers Of(engine::Vec3 v) {
    return {v.x, v.y, v.z};
}
// Leaves out alpha, so the colour cases in the table say nothing about transparency.
Numbers Of(const engine::Color& c) {
    return {c.r, c.g, c.b};
}
// The node must have the component, as the result of the lookup is dereferenced without a check.
template <class T>
T& On(Node& node) {
    return *node.Get<T>();
}

/// A switch, and the values of its target in state 0, then in state 1, then in a state that the template
/// doesn't define.
struct SwitchCase {
    // Also the name of the node in the "switches" template, so the two must be kept equal.
    std::string name;
    // Reads the current values of the target from the node that carries the switch.
    std::function<Numbers(Node&)> look;
    Numbers inState0;
    Numbers inState1;
    // Compared after state 7. Depending on the switch, the target is either reset, as both objects
    // of "ComponentEnabled" are, or keeps the values of state 1, as "Scale" does.
    Numbers beyond;
};

// Gives one number per child, in child order; a bool becomes 0 or 1. Each child must have a
// component of type T. GETTER is a member function pointer, which std::invoke calls on that
// component.
template <class T, auto GETTER>
Numbers ValuesOfChildren(Node& node) {
    Numbers values;
    for (int i = 0; i < node.ChildCount(); ++i)
        values.push_back(static_cast<float>(std::invoke(GETTER, *node.Child(i).Get<T>())));
    return values;
}

// Returns a marker that tells sprites apart, not a size: 1 for "icons/gem", 2 for another sprite
// and 0 for none.
float SpriteWidth(const engine::SpritePtr& sprite) {
    return sprite ? static_cast<float>(sprite->name == "icons/gem" ? 1 : 2) : 0;
}

class SwitchTest : public UiFixture {};

// The states run in a fixed order on the same node, which matters for the third one: where an
// undefined state changes nothing, the values of state 1 are expected to remain.
// "ButtonNotInteractable" is the mirror image of "ButtonInteractable", so an undefined state
// leaves both of its buttons usable instead of neither.
TEST_F(SwitchTest, EachSwitchShowsItsStatesAndHandlesMissingOnes) {
    const Numbers red{1, 0, 0}, green{0, 1, 0};
    const SwitchCase cases[] = {
        {"GameObjectActive",
         [](Node& n) {
             return Numbers{float(n.Child(0).IsActiveSelf()), float(n.Child(1).IsActiveSelf())};
         },
         {1, 0},
         {0, 0},
         {0, 0}},
        {"ComponentEnabled",
         [](Node& n) {
             // Relies on the order of components in the template: the first two must be the ones
             // that the switch controls.
             return Numbers{float(n.Components()[0]->IsEnabled()), float(n.Components()[1]->IsEnabled())};
         },
         {1, 0},
         {0, 1},
         {0, 0}},
        {"CanvasGroup",
         [](Node& n) {
             const auto& first = On<engine::CanvasGroup>(n.Child(0));
             const auto& second = On<engine::CanvasGroup>(n.Child(1));
             // Three numbers come from the first group and one from the second, so {1, 1, 1, 0}
             // means that the first is fully usable and the second is invisible.
             return Numbers{first.Alpha(), float(first.Interactable()), float(first.BlocksRaycasts()),
                            second.Alpha()};
         },
         {1, 1, 1, 0},
         {0, 0, 0, 1},
         {0, 0, 0, 0}},
        {"ButtonInteractable",
         ValuesOfChildren<VorlithButton, &VorlithButton::Interactable>,
         {1, 0},
         {0, 1},
         {0, 0}},
        {"ButtonNotInteractable",
         ValuesOfChildren<VorlithButton, &VorlithButton::Interactable>,
         {0, 1},
         {1, 0},
         {1, 1}},
        {"CanvasGroupAlpha",
         [](Node& n) { return Numbers{On<engine::CanvasGroup>(n).Alpha()}; },
         {0.2f},
         {1},
         {1}},
        {"AnchoredPosition", [](Node& n) { return Of(n.AnchoredPosition()); }, {1, 2}, {3, 4}, {3, 4}},
        {"OffsetMin", [](Node& n) { return Of(n.OffsetMin()); }, {-1, -2}, {-3, -4}, {-3, -4}},
        {"OffsetMax", [](Node& n) { return Of(n.OffsetMax()); }, {1, 2}, {3, 4}, {3, 4}},
        {"Pivot", [](Node& n) { return Of(n.Pivot()); }, {0, 1}, {1, 0}, {1, 0}},
        {"AnchorPoint", [](Node& n) { return Of(n.AnchorMax()); }, {1, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}},
        {"RectTransformDimensions",
         [](Node& n) { return Of(n.SizeDelta() + n.AnchoredPosition()); },
         {13, 24},
         {12, 14},
         {12, 14}},
        {"LocalPosition", [](Node& n) { return Of(n.LocalPosition()); }, {1, 2, 3}, {4, 5, 6}, {4, 5, 6}},
        {"WorldPosition", [](Node& n) { return Of(n.WorldPosition()); }, {1, 2, 3}, {4, 5, 6}, {4, 5, 6}},
        {"Scale", [](Node& n) { return Of(n.LocalScale()); }, {2, 2, 2}, {1, 3, 1}, {1, 3, 1}},
        {"ParentScrollParentSnap",
         [](Node& n) { return Numbers{On<ScrollRectEx>(n).GetParentScroll() ? 1.0f : 0.0f}; },
         {0},
         {1},
         {1}},
        {"Color", [](Node& n) { return Of(On<engine::Image>(n).GetColor()); }, red, {0, 0, 1}, {0, 0, 1}},
        {"ColorMultipleGraphics", [](Node& n) { return Of(On<engine::Image>(n).GetColor()); }, red, green,
         green},
        {"Sprite",
         [](Node& n) { return Numbers{SpriteWidth(On<engine::Image>(n).GetSprite())}; },
         {1},
         {2},
         {2}},
        {"SpriteRenderedSprite",
         [](Node& n) { return Numbers{SpriteWidth(On<engine::WorldSprite>(n).GetSprite())}; },
         {1},
         {2},
         {2}},
        {"SpriteRendererColor", [](Node& n) { return Of(On<engine::WorldSprite>(n).GetColor()); }, red, green,
         green},
        {"TrailColor", [](Node& n) { return Of(On<engine::Trail>(n).Colors().At(0)); }, red, green, green},
        {"ParticleColorOverLifeTime",
         [](Node& n) { return Of(On<engine::Particles>(n).ColorOverLife().At(0)); }, red, green, green},
        {"ParticleStartColor", [](Node& n) { return Of(On<engine::Particles>(n).StartColor().color); }, red,
         green, green},
        {"ParticleStartColorRandomBetweenTwoColors",
         [](Node& n) { return Of(On<engine::Particles>(n).StartColor().other.value_or(engine::Color())); },
         {0, 0, 0},
         {0, 0, 1},
         {0, 0, 1}},
        {"SpriteRenderersEnabled",
         [](Node& n) { return Numbers{float(On<engine::WorldSprite>(n).IsEnabled())}; },
         {0},
         {1},
         {1}},
    };
    Node& all = Open("switches");
    for (const SwitchCase& one : cases) {
        // Adds the name of the case to failure messages, which would otherwise all point to the
        // same lines.
        SCOPED_TRACE(one.name);
        Node& node = *all.Find(one.name);
        auto& multiSwitch = On<MultiSwitch>(node);
        EXPECT_EQ(multiSwitch.State(), -1);
        // A bool is accepted as a state, with false counting as state 0.
        multiSwitch.SetState(false);
        EXPECT_EQ(one.look(node), one.inState0);
        multiSwitch.SetState(1);
        EXPECT_EQ(one.look(node), one.inState1);
        multiSwitch.SetState(7);
        EXPECT_EQ(one.look(node), one.beyond);
        // The switch remembers the number it was given even though the template defines nothing
        // for it.
        EXPECT_EQ(multiSwitch.State(), 7);
    }
    // Undefined states are a normal case and must not be reported as problems.
    EXPECT_EQ(Problems(), "");
}

// State 0 makes the first child active. The test turns that child off behind the switch's back, so
// it would become active again if the second call applied the state once more.
TEST_F(SwitchTest, RepeatedStateIsNotAppliedAgain) {
    Node& node = *Open("switches").Find("GameObjectActive");
    On<MultiSwitch>(node).SetState(0);
    node.Child(0).SetActive(false);
    On<MultiSwitch>(node).SetState(0);
    EXPECT_FALSE(node.Child(0).IsActiveSelf());
}

// Both copies come from the same template and are activated only after one of them was given state
// 0. The untouched copy falls back to the default state 2 and its position {2, 2}, while the other
// must keep 0 and not be overwritten on activation.
TEST_F(SwitchTest, StateSetBeforeAwakeReplacesTheDefault) {
    const auto asset = driver.Get<engine::Resources>().Load<engine::Template>("defaults");
    Node& untouched = engine::Instantiate(*asset);
    Node& configured = engine::Instantiate(*asset);
    On<MultiSwitch>(configured).SetState(0);
    untouched.SetActive(true);
    configured.SetActive(true);
    EXPECT_EQ(On<MultiSwitch>(untouched).State(), 2);
    EXPECT_EQ(untouched.AnchoredPosition(), (engine::Vec2{2, 2}));
    EXPECT_EQ(On<MultiSwitch>(configured).State(), 0);
    EXPECT_EQ(configured.AnchoredPosition(), (engine::Vec2{0, 0}));
}

// The state follows at once, without a frame in between: 1 while the toggle is on and 0 while it
// is off.
TEST_F(SwitchTest, SwitchFollowsItsToggle) {
    Node& option = Open("option");
    On<engine::Toggle>(*option.Find("Toggle")).SetIsOn(true);
    EXPECT_EQ(On<MultiSwitch>(option).State(), 1);
    On<engine::Toggle>(*option.Find("Toggle")).SetIsOn(false);
    EXPECT_EQ(On<MultiSwitch>(option).State(), 0);
}

// The parent's switch passes its state on to the switches of its children. No state is set before
// the first check, so the 1 found there was applied when the template was opened.
TEST_F(SwitchTest, BroadcastReachesAllSwitchesAndItsFirstStateIsThePlatform) {
    Node& node = Open("broadcast");
    auto& first = On<MultiSwitch>(node.Child(0));
    auto& second = On<MultiSwitch>(node.Child(1));
    EXPECT_EQ(first.State(), 1) << "the build is for Android";
    // A destroyed child must not disturb the next broadcast. The reference to its switch is
    // invalid from here on.
    engine::Destroy(node.Child(0));
    On<MultiSwitch>(node).SetState(2);
    EXPECT_EQ(second.State(), 2);
    second.SetState(0);
    // The parent already has state 2, but the child was changed on its own in the meantime.
    // Skipping repeats, as "GameObjectActive" does, would leave the child at 0.
    On<MultiSwitch>(node).SetState(2);
    EXPECT_EQ(second.State(), 2) << "a repeated state is passed on, too";
}

// The text of state 1 contains a placeholder, so the label keeps showing "Play" until a value
// arrives. SetText(3) then fills it in as "3 left".
TEST_F(SwitchTest, TextWithAPlaceholderWaitsForItsValue) {
    Node& node = *Open("switches").Find("Text");
    auto& text = On<MultiSwitchText>(node);
    text.SetState(0);
    EXPECT_EQ(On<engine::Label>(node).Text(), "Play");
    text.SetState(1);
    EXPECT_EQ(On<engine::Label>(node).Text(), "Play");
    text.SetText(3);
    EXPECT_EQ(On<engine::Label>(node).Text(), "3 left");
}

// Two switches drive one animator: the bool leads to a scale of 2 and the number to a rotation of
// 90. Frames have to pass before each check because the animator needs them to reach the new pose.
TEST_F(SwitchTest, AnimatorParametersAreSetAgainAfterReactivation) {
    Node& node = Open("animator");
    auto& large = On<MultiSwitchAnimatorBool>(node);
    large.SetState(true);
    On<MultiSwitchAnimatorInt>(node).SetState(2);
    driver.Step(3);
    EXPECT_EQ(node.LocalScale().x, 2);
    EXPECT_EQ(node.LocalRotation(), 90);

    // Lets a frame pass while the node is inactive, then gives the animator three more to settle
    // after its return.
    const auto hideAndShow = [&] {
        node.SetActive(false);
        driver.Step();
        node.SetActive(true);
        driver.Step(3);
    };
    hideAndShow();
    EXPECT_EQ(node.LocalScale().x, 2);

    // With false as the second argument, the value isn't restored after reactivation: the scale
    // falls back to 1 and the state to -1. Setting true afterwards must therefore work like a
    // first call.
    large.SetState(1, false);
    hideAndShow();
    EXPECT_EQ(node.LocalScale().x, 1);
    EXPECT_EQ(large.State(), -1);
    large.SetState(true);
    driver.Step(3);
    EXPECT_EQ(node.LocalScale().x, 2);
}

}  // namespace
}  // namespace framework
