/*
 * Checks the engine's frame loop, clock, pause and quit notices, and the signals and log that
 * other code hangs on to. Time is advanced by hand where durations matter, so those results don't
 * depend on the machine's speed. The frame order is read from one shared string to which hooks,
 * steps and a routine append their words. The tests with threads use joins and semaphores instead
 * of sleeping, so their order is forced rather than likely.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <semaphore>
#include <thread>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

std::string order;

class Stepper : public Component {
    void Update() override { order += "update "; }
    void LateUpdate() override { order += "late "; }
    void OnApplicationPause(bool isPaused) override { order += isPaused ? "pause " : "resume "; }
    void OnApplicationFocus(bool) override { order += "focus "; }
};

Routine RecordNextFrame() {
    // Started before the first step, the routine waits here and resumes within that very step,
    // between Update and the motion phase.
    co_await NextFrame();
    order += "routine ";
}

TEST(Engine, FramePhasesRunInOrder) {
    order.clear();
    ManualTime time;
    Engine engine({.time = &time});
    Stepper& stepper = engine.GetScene().Create("stepper").Add<Stepper>();
    // The steps are added in the reverse of their running order, so only their phase can put them
    // right.
    engine.AddStep(Phase::Draw, [] { order += "draw "; });
    engine.AddStep(Phase::Layout, [] { order += "layout "; });
    engine.AddStep(Phase::Motion, [] { order += "motion "; });
    engine.AddStep(Phase::Input, [] { order += "input "; });
    stepper.StartRoutine(RecordNextFrame());
    engine.NotifyFocus(true);
    engine.Step();
    // Layout runs again after LateUpdate, so that what this hook changes is laid out before
    // drawing.
    EXPECT_EQ(order, "focus input update routine motion layout late layout draw ");
    EXPECT_EQ(engine.GetClock().Frame(), 1);
}

TEST(Engine, GameTimeFollowsTimeScaleAndSkipsGapBeforeResume) {
    ManualTime time;
    Engine engine({.time = &time});
    const auto frame = [&](double seconds) {
        time.Advance(seconds);
        engine.Step();
        return engine.GetClock().Delta();
    };
    EXPECT_FLOAT_EQ(frame(0.5), 0.5f);
    engine.GetClock().SetTimeScale(2);
    EXPECT_FLOAT_EQ(frame(0.5), 1.0f);
    engine.NotifyPause(true);
    frame(0.5);
    engine.NotifyPause(false);
    // The first frame after a resume adds its 100 s to real time but nothing to game time.
    frame(100);
    EXPECT_FLOAT_EQ(frame(0), 0);
    EXPECT_NEAR(engine.GetClock().RealTime(), 101.5, 1e-6);
    // The sum is 0.5 at normal speed, then 1.0 for each of the two half seconds at double speed,
    // including the one after the pause notice.
    EXPECT_NEAR(engine.GetClock().Time(), 2.5, 1e-6) << "the gap before the resume is not game time";
    engine.GetClock().SetLongestStep(0.25f);
    // The limit applies before the time scale: 10 s are cut to 0.25 and then doubled. The real
    // delta stays uncut.
    EXPECT_FLOAT_EQ(frame(10), 0.5f) << "a quarter second at double speed";
    EXPECT_FLOAT_EQ(engine.GetClock().RealDelta(), 10);
}

TEST(Engine, RepeatedPauseNoticesAreIgnored) {
    Engine engine({});
    std::vector<bool> raised;
    engine.Pausing().Subscribe([&](bool isPaused) { raised.push_back(isPaused); });
    // The engine starts out unpaused, so even the first notice changes nothing. Only the second
    // and fourth do.
    for (const bool isPaused : {false, true, true, false, false}) engine.NotifyPause(isPaused);
    engine.Step();
    EXPECT_EQ(raised, (std::vector{true, false}));
}

TEST(Engine, QuittingIsRaisedOnceAndEndsTheRun) {
    Engine engine({});
    engine.SetTargetFrameRate(0);
    int raised = 0;
    engine.Quitting().Subscribe([&] { ++raised; });
    std::thread other([&] {
        for (int i = 0; i < 100; ++i) engine.Post([&engine] { engine.Quit(); });
    });
    engine.Run();
    // Run may return while the thread is still posting. Joining first puts the remaining quits in
    // the queue, so the step below meets them and must not raise the signal again.
    other.join();
    engine.Step();
    EXPECT_EQ(raised, 1);
}

class Listener : public Component {
public:
    explicit Listener(Signal<int>& signal) : _signal(signal) { signal.Subscribe<&Listener::OnValue>(this); }
    void OnValue(int value) {
        sum += value;
        // The listener removes itself while the signal is calling it, so a value of 3 no longer
        // arrives and the sum stays at 1 + 2.
        if (value == 2) _signal.Unsubscribe<&Listener::OnValue>(this);
    }
    int sum = 0;

private:
    Signal<int>& _signal;
};

TEST(Signal, ListenersCanChangeDuringRaiseAndAreNotCalledOnceDestroyed) {
    Engine engine({});
    Signal<int> signal;
    Listener& a = engine.GetScene().Create("a").Add<Listener>(signal);
    Listener& b = engine.GetScene().Create("b").Add<Listener>(signal);
    int late = 0;
    // This listener subscribes last, so b has already received the 1 when it is destroyed here.
    // The listener added during the same raise must wait for the next one and gets 2 + 3 = 5.
    signal.Subscribe(&a, [&](int value) {
        if (value == 1) signal.Subscribe([&](int v) { late += v; });
        if (value == 1) Destroy(b);
    });
    signal.Raise(1);
    EXPECT_EQ(late, 0);
    signal.Raise(2);
    signal.Raise(3);
    EXPECT_EQ(a.sum, 3);
    EXPECT_EQ(b.sum, 1);
    EXPECT_EQ(late, 5);
}

TEST(Log, MessagesReachOnlyTheListenersForTheirThread) {
    Engine engine({});
    log::SetEcho(false);
    std::string main, other;
    const int first = log::AddMainThreadListener([&](const log::Message& m) { main += m.text; });
    const int second = log::AddOtherThreadsListener([&](const log::Message& m) { other += m.text; });
    log::Info("here");
    // Joining makes sure that the message has been delivered before the listeners are removed.
    std::thread([] { log::Info("there"); }).join();
    log::RemoveListener(first);
    log::RemoveListener(second);
    log::Info("nobody");
    EXPECT_EQ(main, "here");
    EXPECT_EQ(other, "there");
}

TEST(Log, RemoveListenerWaitsForCallsOnOtherThreads) {
    Engine engine({});
    log::SetEcho(false);
    std::atomic<int> calls = 0;
    std::atomic<bool> hasEnded = false;
    std::binary_semaphore isInside(0), isRemoved(0);
    // The call for "long" reports that it is running and then blocks until the observer lets it
    // go. Other messages are only counted, so the observer can call in meanwhile.
    const int listener = log::AddOtherThreadsListener([&](const log::Message& message) {
        ++calls;
        if (message.text != "long") return;
        isInside.release();
        isRemoved.acquire();
        hasEnded = true;
    });
    const std::jthread inside([] { log::Info("long"); });
    isInside.acquire();
    const std::jthread observer([&] {
        // Logs until a message no longer raises the count, which shows that the listener has been
        // taken off. Only then may the long call end. Removal must therefore stop new calls before
        // it waits for running ones, or this test would hang.
        for (int known = 0; known != calls;) {
            known = calls;
            log::Info("is anybody there?");
        }
        isRemoved.release();
    });
    log::RemoveListener(listener);
    EXPECT_TRUE(hasEnded);

    int leaving = 0;
    // A listener that removes itself must not wait for its own call to end, as that would never
    // happen.
    leaving = log::AddMainThreadListener([&](const log::Message&) { log::RemoveListener(leaving); });
    log::Info("goodbye");
}

}  // namespace
}  // namespace engine
