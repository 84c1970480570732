/*
 * Checks tweens, sequences and the tween component that is set up in data. Most tests start a
 * linear tween from x = 0 to 10 in one second, so x is ten times the elapsed seconds, then move
 * the clock with Frame and compare the position and the `calls` log. The log shows which callbacks
 * ran and in what order, in particular that completing comes before killing. Handles and running
 * tweens have separate lives: a tween goes on without its handle, and a handle tests false once
 * its tween has been killed.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/motion/tween/Sequence.h"
#include "engine/motion/tween/TweenAnimation.h"
#include "engine/motion/tween/Tweens.h"
#include "tests/engine/motion/MotionFixture.h"
#include "tests/program/ExpectedExceptions.h"

namespace engine {
namespace {

class TweenTest : public MotionFixture {
protected:
    /// Starts a linear tween that moves the node to x = 10 in one second. `calls` records when it completes
    /// and when it is killed.
    ValueTween<float> Start() {
        auto tween = tween::LocalX(node, 10, 1);
        tween.SetEase(Ease::Linear);
        // The nullptr means that the callback has no owner whose destruction would stop it. The
        // log therefore still gets the "kill " of a tween whose node was destroyed.
        tween.OnComplete(nullptr, [this] { calls += "complete "; });
        tween.OnKill(nullptr, [this] { calls += "kill "; });
        return tween;
    }
    std::function<void()> Record(const char* text) {
        // Keeps the pointer and not a copy of the text, so pass string literals.
        return [this, text] { calls += text; };
    }
    float X() const { return node.LocalPosition().x; }

    Node& node = engine.GetScene().Create("node");
    std::string calls;
};

TEST(Ease, StartsAtZeroEndsAtOneAndMirrorsInAndOut) {
    for (const auto& [name, ease] : EnumNames<Ease>::VALUES) {
        EXPECT_EQ(Easing(ease).At(0), 0) << name;
        EXPECT_EQ(Easing(ease).At(1), 1) << name;
        // Just before the end the value must be near 1 already, so that the exact 1 at the end
        // isn't a visible jump.
        EXPECT_NEAR(Easing(ease).At(0.9999f), 1, 0.02f) << name;
        // Names with "inOut" also start with "in", but have no "out" counterpart to compare with.
        if (!name.starts_with("in") || name.starts_with("inOut")) continue;
        // Turns a name such as "inSine" into "outSine". The out form has to be the in form turned
        // around: out(t) = 1 - in(1 - t).
        const Easing out(*EnumValue<Ease>("out" + std::string(name.substr(2))));
        for (const float t : {0.2f, 0.5f, 0.7f})
            EXPECT_NEAR(out.At(t), 1 - Easing(ease).At(1 - t), 1e-6f) << name << ' ' << t;
    }
    EXPECT_FLOAT_EQ(Easing().At(0.5f), 0.75f);
    EXPECT_FLOAT_EQ(Easing(Ease::OutBounce).At(0.5f), 0.765625f);
    EXPECT_FLOAT_EQ(Easing(Ease::InOutSine).At(0.5f), 0.5f);
    // OutBack overshoots the end value on the way.
    EXPECT_GT(Easing(Ease::OutBack).At(0.7f), 1);
    // A custom curve is used as it is, even if it goes above 1 or doesn't end there.
    EXPECT_FLOAT_EQ(Easing(Curve({{0, 0, 0, 0}, {0.5f, 2, 0, 0}, {1, 0, 0, 0}})).At(0.5f), 2);
}

TEST_F(TweenTest, KillCompletePauseAndRestartAffectValueAndCallbacks) {
    struct Case {
        const char* name;
        bool isKept;
        std::function<void(ValueTween<float>&)> act;
        float x;
        const char* calls;
        bool isAlive;
        float xAfterHalfASecond;
    };
    using T = ValueTween<float>;
    // Each action happens at 0.4 s, when x is 4, and the last number is x another 0.5 s later.
    // Restart(20, 40, 2) is then a quarter through: 20 + 20 / 4 = 25. SetEnd keeps the start and
    // the elapsed time, so at 0.9 s x is 90. A kept tween survives Complete and can restart, while
    // a killed one ignores Restart.
    const Case cases[] = {
        {"kill", false, [](T& t) { t.Kill(); }, 4, "kill ", false, 4},
        {"complete", false, [](T& t) { t.Complete(); }, 10, "complete kill ", false, 10},
        {"pause, complete, kill", false, [](T& t) { t.Pause(), t.Complete(), t.Kill(); }, 10,
         "complete kill ", false, 10},
        {"kill, complete", false, [](T& t) { t.Kill(), t.Complete(); }, 4, "kill ", false, 4},
        {"complete a kept tween twice", true, [](T& t) { t.Complete(), t.Complete(); }, 10, "complete ", true,
         10},
        {"complete and restart a kept tween", true, [](T& t) { t.Complete(), t.Restart(); }, 0, "complete ",
         true, 5},
        {"pause", false, [](T& t) { t.Pause(); }, 4, "", true, 4},
        {"pause and play", false, [](T& t) { t.Pause(), t.Play(); }, 4, "", true, 9},
        {"restart", false, [](T& t) { t.Restart(); }, 0, "", true, 5},
        {"restart with new values", false, [](T& t) { t.Restart(20, 40, 2); }, 20, "", true, 25},
        {"restart after kill", false, [](T& t) { t.Kill(), t.Restart(20, 40, 2); }, 4, "kill ", false, 4},
        {"set a new end value", false, [](T& t) { t.SetEnd(100); }, 4, "", true, 90},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        calls.clear();
        node.SetLocalPosition({});
        T tween = Start();
        tween.SetKept(c.isKept);
        Frame(0.1);
        Frame(0.3);
        c.act(tween);
        EXPECT_FLOAT_EQ(X(), c.x);
        EXPECT_EQ(calls, c.calls);
        EXPECT_EQ(static_cast<bool>(tween), c.isAlive);
        Frame(0.5);
        EXPECT_NEAR(X(), c.xAfterHalfASecond, 1e-4f);
        // Kept or paused tweens are still alive here and could go on moving the node in the next
        // case. This can add a "kill " to the log, which the next round clears.
        tween.Kill();
    }
}

TEST_F(TweenTest, CallsOnCompleteAndOnKillOnceAtTheEnd) {
    Tween tween = Start();
    int updates = 0;
    tween.OnUpdate(nullptr, [&] { ++updates; });
    // A step in which no time passes still counts as an update, but leaves x at 0.
    engine.Step();
    EXPECT_EQ(X(), 0);
    Frame(0.5);
    Frame(0.6);
    Frame(0.5);
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(calls, "complete kill ");
    // The steps at 0, 0.5 and 1.1 s. The last frame comes after the end and must not count.
    EXPECT_EQ(updates, 3);
    EXPECT_FALSE(tween);
    // A handle without a tween has to accept the call.
    Tween().Complete();
}

TEST_F(TweenTest, KeptTweenCanRestartInItsOnCompleteCall) {
    ValueTween<float> dash = Start();
    // Without SetKept the tween would be killed on completing and couldn't restart. OnComplete
    // replaces the callback set in Start, so "complete " isn't logged.
    dash.SetKept().OnComplete(nullptr, [&] {
        calls += "there ";
        // Replaces the callback while it is running, so that the way back ends with "back "
        // instead of starting over again.
        dash.OnComplete(nullptr, Record("back "));
        dash.Restart(X(), 0, 0.5f);
    });
    Frame(1);
    EXPECT_EQ(calls, "there ");
    Frame(0.25);
    EXPECT_FLOAT_EQ(X(), 5);
    Frame(0.25);
    EXPECT_EQ(calls, "there back ");
    EXPECT_EQ(X(), 0);
}

TEST_F(TweenTest, OnCompleteCanAssignANewTweenToTheHandle) {
    Tween current = Start();
    // The handle gets a new tween while the old one is completing. The old one must still be
    // killed, and the new one must be neither completed nor killed in its place.
    current.OnComplete(nullptr, [&] { current = tween::LocalX(node, 20, 1); });
    Frame(0.5);
    current.Complete();
    EXPECT_EQ(calls, "kill ");
    EXPECT_TRUE(current.IsPlaying());
    Frame(1);
    EXPECT_EQ(X(), 20);
}

TEST_F(TweenTest, ReadsStartValueAfterTheDelayUnlessItIsSetWithFrom) {
    Start().SetDelay(1);
    Frame(0.5);
    // Moved during the delay: the tween then runs from 8 to 10, and x is 9 half a second after the
    // delay ends.
    node.SetLocalPosition({8, 0});
    Frame(1);
    EXPECT_FLOAT_EQ(X(), 9);

    Start().From(2).SetDelay(1);
    // From applies its value at once, without waiting for the delay.
    EXPECT_EQ(X(), 2);
}

TEST_F(TweenTest, LoopsForwardAndAsYoyo) {
    Start().SetLoops(2);
    Frame(1.5);
    EXPECT_FLOAT_EQ(X(), 5);
    Frame(0.5);
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(calls, "complete kill ");

    node.SetLocalPosition({});
    Tween swing = Start().SetYoyo(-1);
    Frame(1.75);
    // The second pass runs backwards: 0.75 s into it, x is 10 - 7.5 = 2.5. At 2.5 s the third pass
    // is half way forward again.
    EXPECT_FLOAT_EQ(X(), 2.5f);
    Frame(0.75);
    EXPECT_FLOAT_EQ(X(), 5);
    swing.Complete();
    // A tween that loops forever has no end to jump to, so Complete leaves it alive.
    EXPECT_TRUE(swing);
}

TEST_F(TweenTest, IgnoresTimeScaleInRealTimeAndStopsOnlyForDestroyedTargets) {
    Node& other = engine.GetScene().Create("other");
    Start();
    tween::LocalX(other, 10, 1).SetEase(Ease::Linear).SetRealTime();
    engine.GetClock().SetTimeScale(0);
    Frame(0.5);
    EXPECT_EQ(X(), 0);
    EXPECT_FLOAT_EQ(other.LocalPosition().x, 5);

    engine.GetClock().SetTimeScale(1);
    // An inactive node doesn't stop its tween; only destroying the node does.
    node.SetActive(false);
    Frame(0.5);
    EXPECT_FLOAT_EQ(X(), 5);
    EXPECT_EQ(calls, "");

    Tween late = Start();
    Destroy(node);
    late.Complete();
    // With its target gone, the tween is killed without counting as complete. The tween started
    // first notices at the next frame, which adds the second "kill ".
    EXPECT_EQ(calls, "kill ");
    Frame(1);
    EXPECT_EQ(calls, "kill kill ");
    EXPECT_EQ(TakeMessages(), "");
}

TEST_F(TweenTest, CallbacksStopWhenTheirOwnerIsDestroyedAndExceptionsDoNotStopTheTween) {
    tests::ExpectExceptions();
    Node& owner = engine.GetScene().Create("owner");
    // The callback uses the owner, so it must not run after the owner is gone. The tween itself
    // targets `node` and goes on.
    Start().OnUpdate(&owner, [&] { calls += owner.Name() + " "; });
    Frame(0.1);
    Destroy(owner);
    Frame(0.1);
    EXPECT_EQ(calls, "owner ");

    Start().OnUpdate(&node, [] { throw std::runtime_error("lost"); });
    Frame(0.1);
    EXPECT_NE(TakeMessages().find("lost"), std::string::npos);
    Frame(1);
    // Both tweens reach their end, also the one whose callback throws at its updates.
    EXPECT_EQ(calls, "owner complete kill complete kill ");
}

TEST_F(TweenTest, KillAllKillsOnlyTheTweensOfItsTarget) {
    Node& other = engine.GetScene().Create("other");
    Start();
    Start();
    const Tween otherTween = tween::LocalX(other, 10, 1);
    tween::KillAll(node);
    EXPECT_EQ(calls, "kill kill ");
    EXPECT_TRUE(otherTween);
}

TEST_F(TweenTest, LocalPathPassesAllPointsAtConstantSpeed) {
    tween::LocalPath(node, {{0, 0}, {30, 0}, {90, 0}}, 1).SetEase(Ease::Linear);
    Frame(0.5);
    // Half of the way by distance is 45 of 90. Half of the segments would give 30, the middle
    // point.
    EXPECT_NEAR(X(), 45, 0.5f);
    Frame(0.5);
    EXPECT_EQ(X(), 90);

    node.SetLocalPosition({});
    // The path starts from the node's current position, (0, 0), which isn't in the list. Both legs
    // are equally long, so half the time leads to (50, 50).
    tween::LocalPath(node, {{50, 50}, {100, 0}}, 1).SetEase(Ease::Linear);
    Frame(0.5);
    EXPECT_NEAR(X(), 50, 0.1f);
    EXPECT_NEAR(node.LocalPosition().y, 50, 0.1f);
}

TEST_F(TweenTest, ChangesFieldsAlphaAndCustomValues) {
    Image& image = node.Add<Image>();
    tween::Field(image, "fillAmount", 0.5f, 1);
    tween::Alpha(image, 0, 1);
    // The target is too large for 32 bits and for the exact integers of a float, so rounding on
    // the way would show in the result.
    std::int64_t gems = 0;
    tween::Value<std::int64_t>(
        node, [&] { return gems; }, [&](std::int64_t v) { gems = v; }, 9'000'000'001, 1);
    Frame(1);
    EXPECT_EQ(image.FillAmount(), 0.5f);
    EXPECT_EQ(image.GetColor(), Color(1, 1, 1, 0));
    EXPECT_EQ(gems, 9'000'000'001);
    // A value of the wrong type is refused when the tween is created, not while it runs.
    EXPECT_THROW(tween::Field(image, "fillAmount", Vec2(), 1), std::logic_error);
}

TEST_F(TweenTest, SequenceGivesTheSameResultAtAnyFrameRate) {
    for (const int frames : {1, 3, 40}) {
        SCOPED_TRACE(frames);
        calls.clear();
        node.SetLocalPosition({});
        Node& other = engine.GetScene().Create("other");
        Sequence sequence(node);
        sequence.Append(Start()).AppendCall(Record("a "));
        // Join starts together with the tween appended before, at 0, and not at the call after it.
        // It ends at 2, so the sequence is 2 + 0.5 + 1 = 3.5 s long, and "b " at 1.5 comes before
        // "joined ".
        sequence.Join(tween::LocalY(node, 5, 2).OnComplete(nullptr, Record("joined ")));
        sequence.InsertCall(1.5f, Record("b ")).AppendInterval(0.5f);
        // The next tween must start from the position that this call sets.
        sequence.AppendCall([&] { other.SetLocalPosition({100, 0}); });
        sequence.Append(tween::LocalX(other, 200, 1).SetEase(Ease::Linear));
        sequence.OnComplete(nullptr, Record("end "));
        EXPECT_FLOAT_EQ(sequence.Duration(), 3.5f);
        for (int i = 0; i < frames; ++i) Frame(3.0 / frames);
        EXPECT_EQ(calls, "complete a b joined ");
        // At 3 s the last tween is half way from 100 to 200. With a single frame this needs the
        // call at 2.5 to run before the tween reads its start.
        EXPECT_NEAR(other.LocalPosition().x, 150, 0.01f);
        Frame(1);
        EXPECT_EQ(calls, "complete a b joined end ");
        Frame(1);
        EXPECT_EQ(calls, "complete a b joined end ");
        Destroy(other);
    }
}

TEST_F(TweenTest, CompletingASequenceSkipsTheCallsOfItsParts) {
    Sequence inner(node);
    inner.Append(Start()).AppendCall(Record("inner call ")).OnComplete(nullptr, Record("inner end "));
    Sequence outer(node);
    outer.AppendCall(Record("begun ")).Append(inner).AppendCall(Record("call "));
    outer.OnComplete(nullptr, Record("end ")).OnKill(nullptr, Record("kill "));
    // Once part of `outer`, the inner sequence is no longer controlled by its own handle, so this
    // has no effect and x still reaches 10.
    inner.Kill();
    Frame(0.5);
    outer.Complete();
    EXPECT_EQ(X(), 10);
    // Complete moves the parts to their final values, but calls only the callbacks of `outer`
    // itself; "call " is skipped too.
    EXPECT_EQ(calls, "begun end kill ");
    Frame(2);
    EXPECT_EQ(calls, "begun end kill ");
}

TEST_F(TweenTest, SequenceLoopsRestartsAndCanKillItself) {
    Sequence loop(node);
    loop.AppendCall(Record("begin "))
        .Append(tween::LocalX(node, 10, 1).SetEase(Ease::Linear))
        .AppendCall(Record("end "));
    loop.SetLoops(3);
    Frame(1.5);
    EXPECT_EQ(calls, "begin end begin ");
    // The second round starts from 0 again, not from the 10 where the first one ended.
    EXPECT_FLOAT_EQ(X(), 5);
    loop.Restart();
    EXPECT_EQ(X(), 0);
    Frame(0.5);
    EXPECT_EQ(calls, "begin end begin begin ");
    EXPECT_FLOAT_EQ(X(), 5);
    loop.Kill();

    calls.clear();
    Sequence stopped(node);
    // The three calls are due at the same moment, so the kill has to take effect in the middle of
    // a step.
    stopped.AppendCall(Record("a ")).AppendCall([&] { stopped.Kill(); }).AppendCall(Record("b "));
    Frame(1);
    EXPECT_EQ(calls, "a ");
}

TEST_F(TweenTest, TweenAnimationPlaysAsDefinedInData) {
    Write("panel.json", R"({
        "CanvasGroup": {},
        "TweenAnimation": [
            {"kind": "alpha", "from": 0, "to": 1, "duration": 0.5, "ease": "linear"},
            {"target": "Card", "kind": "position", "to": [0, -100], "delay": 0.5, "ease": [[0, 0], [1, 1]]},
            {"target": "Card", "kind": "fill", "to": 1}
        ],
        "children": [{"name": "Card", "rect": {"position": [0, 20]}}]
    })");
    Node& panel = Instantiate(*resources->Load<Template>("panel"));
    const auto animations = panel.GetAllInChildren<TweenAnimation>();
    const CanvasGroup& group = *panel.Get<CanvasGroup>();
    // Without a "target" in the data, the animation uses the CanvasGroup on its own node.
    EXPECT_EQ(animations[0]->Target(), &group);

    animations[0]->Play();
    EXPECT_EQ(group.Alpha(), 0);
    animations[1]->Play();
    Frame(0.25);
    EXPECT_FLOAT_EQ(group.Alpha(), 0.5f);
    Frame(0.4);
    // After 0.65 s the card is 0.15 s past its delay and half way from 20 to -100, which means
    // that the duration is 0.3 s if the data gives none.
    EXPECT_FLOAT_EQ(panel.Child(0).AnchoredPosition().y, -40);
    EXPECT_EQ(TakeMessages(), "");
    // Card has no component with a fill, so Play logs an error and returns an empty handle.
    EXPECT_FALSE(animations[2]->Play());
    EXPECT_NE(TakeMessages(), "");
}

}  // namespace
}  // namespace engine
