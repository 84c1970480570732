/*
 * Checks the animator from a controller in JSON to the values it leaves on nodes and components. A
 * test attaches a controller to the die, sets parameters, moves the clock with Frame, and then
 * reads the current state, the body and arm nodes below the die, or the log that clip events fill
 * through the die's methods. Times are chosen so that results can be worked out by hand, also
 * where one frame spans several events and transitions. Several tests check that animated values
 * return to what they were once the animator lets go of them.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/data/ContentCheck.h"
#include "engine/motion/animator/Animator.h"
#include "tests/engine/motion/MotionFixture.h"

namespace engine {
namespace {

/// Records the calls that clips make.
class Die : public Component {
public:
    // Controllers reach the die by these names, as in "Die.Say" for an event or "face" under "Die"
    // in a clip.
    static void Describe(Descriptor<Die>& d) {
        d.Field("face", &Die::face);
        d.Field("label", &Die::label);
        d.Methods<&Die::Land, &Die::Say>();
    }

    void Land() {
        calls += "land ";
        // The function is moved out before it is called. It therefore runs for one landing only,
        // and it stays alive while it runs even if it destroys this die, so nothing after the call
        // may touch a member.
        if (const auto act = std::exchange(onLand, {})) act();
    }
    void Say(const std::string& what) { calls += what + " "; }

    int face = 0;
    std::string label = "none";
    std::function<void()> onLand;
    /// Static, so that it still exists after the die has been destroyed.
    inline static std::string calls;
};

class AnimatorTest : public MotionFixture {
protected:
    AnimatorTest() { types.Add<Die>(); }

    AnimatorControllerPtr Load(const std::string& name, std::string_view controller) {
        Write(name + ".json", controller);
        return resources->Load<AnimatorController>(name);
    }
    /// Adds an animator with this controller to the die.
    Animator& Animate(std::string_view controller) {
        Animator& animator = die.Owner().Add<Animator>();
        animator.SetController(Load("controller", controller));
        return animator;
    }
    // Empties the log as well. Being static, the log outlasts a test, so entries that nobody takes
    // would show up in the next test that reads it.
    static std::string TakeCalls() { return std::exchange(Die::calls, {}); }
    float X() const { return body.AnchoredPosition().x; }

    // These three are initialised in the order of their declaration, which must stay as it is:
    // body is created below die, and arm below body.
    Die& die = engine.GetScene().Create("die").Add<Die>();
    Node& body = die.Owner().AddChild("Body");
    Node& arm = body.AddChild("Arm");
};

TEST_F(AnimatorTest, ClipChangesNodePropertiesAndComponentFields) {
    Image& image = arm.Add<Image>();
    image.SetColor({0.2f, 0.3f, 0.4f, 0.5f});
    body.SetLocalRotation(45);
    // A key is a time, a value and optionally an ease. After 0.25 s face is 1 + 4 * 0.25 = 2, and
    // "+rotation" adds 22.5 to the 45 set before, which gives 67.5. A property without a list of
    // keys has the same value throughout.
    Animate(R"({"states": {"Move": {"clip": {"parts": {
        ".": {"Die": {"face": [[0, 1], [1, 5, "linear"]], "label": [[0, "a"], [0.5, "b"]]}},
        "Body": {"position.x": [[0, 0], [1, 10, "linear"]], "+rotation": [[0, 0], [1, 90, "linear"]], "scale": 2},
        "Body/Arm": {"active": [[0, true], [0.5, false]],
                     "Image": {"color.a": [[0.5, 1], [1, 0, "linear"]], "enabled": false}}
    }}}}})");
    // The clip drives only position.x, so a y set from outside must survive.
    body.SetAnchoredPosition({0, 7});
    Frame(0.25);
    EXPECT_EQ(die.face, 2);
    EXPECT_EQ(die.label, "a");
    EXPECT_EQ(body.AnchoredPosition(), Vec2(2.5f, 7));
    EXPECT_FLOAT_EQ(body.LocalRotation(), 67.5f);
    EXPECT_EQ(body.LocalScale(), Vec3(2, 2, 1));
    EXPECT_TRUE(arm.IsActive());
    EXPECT_FALSE(image.IsEnabled());
    Frame(0.5);
    EXPECT_EQ(die.label, "b");
    EXPECT_FALSE(arm.IsActive());
    // The time is now 0.75, half way between the alpha keys at 0.5 and 1. Red, green and blue
    // aren't in the clip and must keep their values, so they are compared with alpha taken out.
    EXPECT_EQ(image.GetColor().WithAlpha(0), Color(0.2f, 0.3f, 0.4f, 0));
    EXPECT_FLOAT_EQ(image.GetColor().a, 0.5f);
    EXPECT_EQ(TakeMessages(), "");
}

TEST_F(AnimatorTest, EventsAreCalledOnceAndInOrderAtAnyFrameRate) {
    // Tumble lists its events out of order on purpose; they are called by time. It has no length,
    // so it ends with its last key and event at 0.5. A transition without "if" is taken when the
    // clip ends, and the first one that fits wins, so Win is tried before Idle.
    Animator& animator = Animate(R"({
        "parameters": {"roll": "trigger", "face": 0, "isWin": false},
        "states": {
            "Idle": {"clip": {"length": 0.4, "loops": true, "events": [[0.1, "Die.Say", "tick"]]}},
            "Tumble": {
                "clip": {"parts": {"Body": {"position.x": [[0, 0], [0.5, 50, "linear"]]}},
                         "events": [[0.5, "Die.Land"], [0, "Die.Say", "start"], [0.25, "Body/Arm:Die.Say", "half"]]},
                "to": [{"state": "Win", "if": "isWin"}, {"state": "Idle"}]
            },
            "Win": {"clip": {"events": [[0.3, "Die.Say", "won"]]}, "to": [{"state": "Idle"}]}
        },
        "any": [{"state": "Tumble", "if": "roll & face > 2"}]
    })");
    struct Case {
        const char* name;
        int frames;
        int face;
        bool isWin;
        const char* calls;
    };
    // Each case covers 1.2 s. Tumble ends at 0.5, then Idle ticks at 0.6 and 1.0. With isWin, Win
    // starts at 0.5 and says "won" at 0.8, and Idle has time for one tick at 0.9. If face is 2,
    // Idle goes on from the start and ticks at 0.1, 0.5 and 0.9.
    const Case cases[] = {
        {"short frames", 120, 3, false, "start half land tick tick "},
        {"long frames", 3, 3, false, "start half land tick tick "},
        {"one frame", 1, 3, false, "start half land tick tick "},
        {"a transition set off by an event", 120, 3, true, "start half land won tick "},
        {"a transition set off by an event, in one frame", 1, 3, true, "start half land won tick "},
        {"a condition that doesn't hold", 1, 2, false, "tick tick tick "},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        animator.Rebind();
        TakeCalls();
        float landedAt = -1;
        // Records the position at the moment of the event. It has to be 50, the value at 0.5 s,
        // even if a single frame covers the full 1.2 s, so the pose must be applied before the
        // call. Setting isWin here must still affect the transition at that same moment.
        die.onLand = [&] {
            landedAt = X();
            animator.SetBool("isWin", c.isWin);
        };
        animator.SetInt("face", c.face);
        animator.SetTrigger("roll");
        for (int i = 0; i < c.frames; ++i) Frame(1.2 / c.frames);
        EXPECT_EQ(TakeCalls(), c.calls);
        EXPECT_EQ(landedAt, c.face > 2 ? 50 : -1);
    }
    EXPECT_EQ(TakeMessages(), "");
}

TEST_F(AnimatorTest, StopsAtTimeScaleZeroAndKeepsItsStateWhenDisabled) {
    Animator& animator = Animate(R"({
        "parameters": {"go": "trigger"},
        "states": {
            "Idle": {"to": [{"state": "Go", "if": "go"}]},
            "Go": {"clip": {"events": [[0, "Die.Say", "go"], [0.5, "Die.Say", "on"]]}}
        }
    })");
    engine.GetClock().SetTimeScale(0);
    animator.SetTrigger("go");
    for (int i = 0; i < 3; ++i) Frame(1);
    // While time stands still, neither the transition nor the event at time 0 happens, but the
    // trigger is kept for later.
    EXPECT_EQ(TakeCalls(), "");
    engine.GetClock().SetTimeScale(1);
    Frame(0.5);
    engine.GetClock().SetTimeScale(0);
    for (int i = 0; i < 3; ++i) Frame(1);
    // The frame of 0.5 s takes the transition and reaches both events, the second exactly at its
    // end. The stopped frames that follow must not call it again.
    EXPECT_EQ(TakeCalls(), "go on ");
    animator.SetEnabled(false);
    engine.GetClock().SetTimeScale(1);
    Frame(1);
    // Disabling the component keeps the state, unlike deactivating the node, which the next test
    // covers.
    EXPECT_EQ(animator.CurrentState(), "Go");
}

TEST_F(AnimatorTest, DeactivatingTheNodeResetsTheAnimator) {
    Animator& animator = Animate(R"({
        "parameters": {"run": false, "emotion": 0},
        "states": {
            "Idle": {"to": [{"state": "Run", "if": "run"}]},
            "Run": {"clip": {"loops": true, "parts": {"Body": {"position.x": [[0, 5], [1, 15, "linear"]]}}},
                    "to": [{"state": "Idle", "if": "!run"}]}
        },
        "layers": {"Face": {
            "states": {"Calm": {}, "Angry": {"clip": {"parts": {"Body/Arm": {"rotation": 30}}}}},
            "any": [{"state": "Calm", "if": "emotion == 0"}, {"state": "Angry", "if": "emotion == 4"}]
        }}
    })");
    body.SetAnchoredPosition({1, 0});
    animator.SetBool("run", true);
    animator.SetInt("emotion", 4);
    Frame(0.5);
    EXPECT_EQ(animator.CurrentState(), "Run");
    EXPECT_EQ(animator.CurrentState("Face"), "Angry");
    // Run starts at once, so after 0.5 s x is 5 + 10 * 0.5 = 10. The layer Face changes its state
    // independently.
    EXPECT_FLOAT_EQ(X(), 10);
    EXPECT_EQ(arm.LocalRotation(), 30);

    Node& owner = die.Owner();
    owner.SetActive(false);
    EXPECT_FALSE(animator.IsInitialized());
    // Deactivating puts back the x that the body had before the clip took over.
    EXPECT_EQ(X(), 1);
    // A parameter set while the node is inactive is lost: the animator starts again in Idle, and
    // emotion is back at 0, which leads to Calm.
    animator.SetBool("run", true);
    body.SetAnchoredPosition({2, 0});
    owner.SetActive(true);
    Frame(0.1);
    EXPECT_EQ(animator.CurrentState(), "Idle");
    EXPECT_EQ(animator.CurrentState("Face"), "Calm");
    EXPECT_EQ(X(), 2);
    EXPECT_EQ(arm.LocalRotation(), 0);
}

/// Sets a parameter as soon as it is enabled, which happens before the animator below it is enabled.
class Switcher : public Component {
public:
    explicit Switcher(Animator& animator) : _animator(animator) {}

private:
    void OnEnable() override { _animator.SetBool("on", true); }

    Animator& _animator;
};

TEST_F(AnimatorTest, ParametersCanBeSetBeforeTheAnimatorIsEnabled) {
    Node& panel = engine.GetScene().Create("panel");
    Animator& animator = panel.AddChild("part").Add<Animator>();
    panel.SetActive(false);
    animator.SetController(Load("controller", R"({"parameters": {"on": false},
        "states": {"Off": {"to": [{"state": "On", "if": "on"}]}, "On": {}}})"));
    panel.Add<Switcher>(animator);
    // The second round covers an animator that has already run and was reset by the deactivation.
    // The value set in OnEnable has to last until the animator below starts.
    for (int i = 0; i < 2; ++i) {
        panel.SetActive(true);
        Frame(0.1);
        EXPECT_EQ(animator.CurrentState(), "On");
        panel.SetActive(false);
    }
}

TEST_F(AnimatorTest, FadesBetweenClipsAndBackToTheOriginalValue) {
    Animator& animator = Animate(R"({
        "parameters": {"up": false},
        "states": {
            "Rest": {"to": [{"state": "Up", "if": "up", "fade": 1}]},
            "Up": {"clip": {"parts": {"Body": {"position": [20, 0]}, ".": {"Die": {"label": "up"}}}},
                   "to": [{"state": "Rest", "if": "!up", "fade": 0.5}]}
        }
    })");
    body.SetAnchoredPosition({10, 0});
    animator.SetBool("up", true);
    Frame(0.5);
    // Half of the fade of 1 s has passed, so x is half way from the node's own 10 to the clip's
    // 20.
    EXPECT_FLOAT_EQ(X(), 15);
    EXPECT_EQ(die.label, "up");
    animator.SetBool("up", false);
    Frame(0.25);
    // The fade back starts from the 15 reached so far, not from 20: half way through its 0.5 s, x
    // is 12.5.
    EXPECT_FLOAT_EQ(X(), 12.5f);
    Frame(0.5);
    EXPECT_FLOAT_EQ(X(), 10);
    EXPECT_EQ(die.label, "none");
    // The animator no longer controls the position.
    body.SetAnchoredPosition({30, 0});
    Frame(0.5);
    EXPECT_EQ(X(), 30);
}

TEST_F(AnimatorTest, LoopIsLeftOnlyAtTheExitTime) {
    Animator& animator = Animate(R"({
        "parameters": {"stop": false},
        "states": {
            "Loop": {"clip": {"length": 1, "loops": true}, "to": [{"state": "End", "if": "stop", "exit": 0.5}]},
            "End": {"clip": {"events": [[0.2, "Die.Say", "end"]]}}
        }
    })");
    // The loop is at 1.75 when stop is set, past the exit point of this round, so the next chance
    // to leave is at 2.5. The frame of 0.5 ends at 2.25, still in Loop; the frame of 0.4 ends at
    // 2.65, which is 0.15 into End.
    Frame(1.75);
    animator.SetBool("stop", true);
    Frame(0.5);
    EXPECT_EQ(animator.CurrentState(), "Loop");
    Frame(0.4);
    EXPECT_EQ(animator.CurrentState(), "End");
    EXPECT_EQ(TakeCalls(), "");
    // Moves End from 0.15 to 0.21, just past its event at 0.2.
    animator.Advance(0.06f);
    EXPECT_EQ(TakeCalls(), "end ");
}

TEST_F(AnimatorTest, SwitchesToAControllerWithReplacedClips) {
    const char* const base = R"({
        "parameters": {"run": false},
        "states": {"Idle": {"clip": {"parts": {"Body": {"position.x": 5}}}, "to": [{"state": "Run", "if": "run"}]}, "Run": {}}
    })";
    Animator& animator = Animate(base);
    animator.SetBool("run", true);
    Frame(0.1);
    Write(
        "ride.json",
        R"({"asset": "AnimationClip", "parts": {"Body/Saddle": {"rotation": 10}, "Body": {"position.x": 7}}})");
    // The new controller takes the states of its base and replaces the clip of Idle. It starts
    // from the beginning and applies its pose at once, without a frame, so x is 7 although the old
    // controller was in Run.
    animator.SetController(Load("mounted", R"({"base": "controller", "clips": {"Idle": "ride"}})"));
    EXPECT_EQ(animator.CurrentState(), "Idle");
    EXPECT_EQ(X(), 7);
    Node& saddle = body.AddChild("Saddle");
    // The clip names a node that didn't exist when the controller was set. Rebind looks for the
    // nodes again and then finds the saddle.
    animator.Rebind();
    EXPECT_EQ(saddle.LocalRotation(), 10);
    animator.SetController(nullptr);
    EXPECT_EQ(X(), 0);
    animator.SetBool("run", true);

    // Drops what was logged so far, so that the comparison below sees just the message from
    // CheckContent.
    TakeMessages();
    Write("checked/other.json",
          R"({"asset": "AnimatorController", "base": "controller", "clips": {"Rest": "ride"}})");
    CheckContent(*resources);
    EXPECT_EQ(TakeMessages(), "checked/other.json:1:73: there is no state \"Rest\"");
}

TEST_F(AnimatorTest, EventCanStopOrDestroyTheAnimator) {
    // Both events are at 0.05, so "after" is due in the same frame, right behind the call that
    // stops the animator. It must not be called in any of the cases.
    const char* const controller = R"({"states": {"A": {"clip": {"length": 0.1, "loops": true,
        "parts": {"Body": {"position.x": 5}}, "events": [[0.05, "Die.Land"], [0.05, "Die.Say", "after"]]}}}})";
    Animator& animator = Animate(controller);
    const AnimatorControllerPtr other = Load("other", R"({"states": {"B": {}}})");
    struct Case {
        const char* name;
        std::function<void()> act;
    };
    Node& owner = die.Owner();
    // "destroy" has to be the last case, because the others still need the owner.
    const Case cases[] = {
        {"deactivate", [&] { owner.SetActive(false); }},
        {"other controller", [&] { animator.SetController(other); }},
        {"rebind", [&] { animator.Rebind(); }},
        {"destroy", [&] { Destroy(owner); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Undoes what the case before did: the first one leaves the owner inactive, the second
        // leaves another controller.
        owner.SetActive(true);
        animator.SetController(resources->Load<AnimatorController>("controller"));
        die.onLand = c.act;
        Frame(0.06);
        EXPECT_EQ(TakeCalls(), "land ");
    }
    Frame(1);
    EXPECT_EQ(TakeMessages(), "");
}

TEST_F(AnimatorTest, ReportsInvalidControllers) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"states": {"A": {"to": [{"state": "B"}]}}})", "there is no state \"B\""},
        {R"({"states": {"A": {"to": [{"state": "A", "if": "run"}]}}})", "there is no parameter \"run\""},
        {R"({"parameters": {"n": 1}, "states": {"A": {"to": [{"state": "A", "if": "n > x"}]}}})",
         "expected a number after \">\""},
        {R"({"states": {"A": {"clip": {"parts": {"": {"turn": 3}}}}}})", "a node has no \"turn\""},
        {R"({"states": {"A": {"clip": {"parts": {"": {"position.z": 3}}}}}})",
         "the property has no such number: \"position.z\""},
        {R"({"states": {"A": {"clip": {"parts": {".": {"Die": {"face": [[0, "six"]]}}}}}}})",
         "expected a whole number"},
        {R"({"states": {"A": {"clip": {"events": [[0, "Die.Jump"]]}}}})", "Die has no method Jump"},
        {R"({"states": {"A": {"clip": {"events": [[0, "Die.Say"]]}}}})", "Die.Say needs an argument"},
        {R"({"states": {"A": {"clip": "nowhere"}}})", "there is no AnimationClip \"nowhere\""},
        {R"({"clips": {"A": {}}})", "there is no state \"A\""},
    };
    int number = 0;
    for (const auto& [controller, error] : cases) {
        // Each case has a file name of its own, which the message must start with.
        die.Owner().Add<Animator>().SetController(Load("case" + std::to_string(++number), controller));
        const std::string errors = TakeMessages();
        EXPECT_TRUE(errors.starts_with("case" + std::to_string(number) + ".json:1:")) << errors;
        EXPECT_NE(errors.find(error), std::string::npos) << errors;
        // The errors belong to loading: running the invalid controller afterwards must not log
        // anything more.
        Frame(0.1);
        EXPECT_EQ(TakeMessages(), "");
    }
}

}  // namespace
}  // namespace engine
