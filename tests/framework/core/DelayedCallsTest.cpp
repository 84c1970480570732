/*
 * Tests calls delayed by frames, seconds, timestamps or repetition, first on CoroutineRunner
 * directly and then through CallDelayer, which passes them to the runner. Time moves only in Step,
 * so the delays are exact and nothing waits for real. Each callback made by Note appends one
 * letter to calls, which records both what ran and in which order.
 */
#include <thread>

#include "framework/core/CoroutineRunner.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

class DelayedCallsTest : public ServicesFixture {
protected:
    // The runner is created by its member initializer, so it already exists here and can be given
    // to the delayer.
    DelayedCallsTest() {
        Create();
        locator->CallDelayer().Initialize(&runner);
        engine.Step();
    }

    std::function<void()> Note(char what) {
        return [this, what] { calls += what; };
    }
    // Advances the time first so that the frame sees it, and ticks the services after the engine.
    void Step(double seconds = 0) {
        time.Advance(seconds);
        engine.Step();
        locator->Tick();
    }

    CoroutineRunner& runner = engine.GetScene().Create("runner").Add<CoroutineRunner>();
    std::string calls;
};

TEST_F(DelayedCallsTest, ScheduleWithFramesCallsAfterThatManyFrames) {
    // With 0 frames the call happens at once, so there is nothing to stop and the handle is empty.
    EXPECT_FALSE(runner.ScheduleWithFrames(0, Note('a')));
    EXPECT_EQ(calls, "a");
    runner.ScheduleWithFrames(2, Note('c'));
    runner.ScheduleWithFrames(1, Note('b'));
    engine::RoutineHandle cancelled = runner.ScheduleWithFrames(1, Note('x'));
    EXPECT_TRUE(runner.Stop(cancelled));
    EXPECT_FALSE(runner.Stop(cancelled));
    Step();
    EXPECT_EQ(calls, "ab");
    Step();
    EXPECT_EQ(calls, "abc");
    EXPECT_FALSE(runner.ScheduleWithFrames(1, nullptr));
    runner.Owner().SetActive(false);
    // An inactive runner drops the call, even one that would not have to wait.
    EXPECT_FALSE(runner.ScheduleWithFrames(0, Note('x')));
    EXPECT_EQ(calls, "abc");
}

TEST_F(DelayedCallsTest, GameTimeDelaysWaitWhileTimeScaleIsZero) {
    runner.ScheduleWithSeconds(Note('g'), 1);
    runner.ScheduleWithSecondsRealtime(Note('r'), 1);
    // A negative delay runs in the next step even while the game time stands still. A delay of 0
    // returns an empty handle, and its letter never appears.
    runner.ScheduleWithSeconds(Note('n'), -1);
    EXPECT_FALSE(runner.ScheduleWithSeconds(Note('0'), 0));
    engine.GetClock().SetTimeScale(0);
    Step(0.5);
    EXPECT_EQ(calls, "n");
    // 1.1 seconds of real time have passed, but no game time, so g still has to wait its full
    // second.
    Step(0.6);
    EXPECT_EQ(calls, "nr");
    engine.GetClock().SetTimeScale(1);
    Step(1.1);
    EXPECT_EQ(calls, "nrg");
}

TEST_F(DelayedCallsTest, TimestampProviderIsCheckedOnceASecond) {
    std::int64_t now = 10;
    int asked = 0;
    // The comma counts the question and then returns the time.
    runner.ScheduleWithTimestamp(Note('a'), 12, [&] { return ++asked, now; });
    runner.ScheduleWithTimestamp(Note('b'), 5, [&] { return now; });
    runner.ScheduleWithTimestamp(Note('c'), 5, nullptr);
    Step(0.9);
    EXPECT_EQ(calls, "");
    // The first check comes after 1.1 seconds. The time 10 has reached 5 but not 12, and without a
    // provider the call is made as well.
    Step(0.2);
    EXPECT_EQ(calls, "bc");
    now = 12;
    Step(0.5);
    EXPECT_EQ(asked, 1);
    Step(0.6);
    EXPECT_EQ(calls, "bca");
}

TEST_F(DelayedCallsTest, RepeatsWhileTheTargetIsActive) {
    engine::Node& target = engine.GetScene().Create("target");
    runner.Repeat(&target, Note('r'), 2);
    // Five seconds hold two full intervals, and the third has already begun when the target is
    // switched off.
    for (int i = 0; i < 5; ++i) Step(1);
    EXPECT_EQ(calls, "rr");
    target.SetActive(false);
    for (int i = 0; i < 5; ++i) Step(1);
    EXPECT_EQ(calls, "rrr") << "the step that has already started is finished";
}

TEST_F(DelayedCallsTest, AnyThreadCanDelayACall) {
    CallDelayer& delayer = locator->CallDelayer();
    std::thread([&] {
        EXPECT_TRUE(delayer.TryToDelayCall(100, Note('t')));
        EXPECT_TRUE(delayer.TryToDelayCallFrames(1, Note('f')));
    }).join();
    // The thread has been joined, so its calls were requested earlier, yet m runs first. A call
    // from this thread starts at once, while the others wait to be picked up during Step: f then
    // needs one more frame and t another 0.2 seconds.
    EXPECT_TRUE(delayer.TryToDelayCall(100, Note('m')));
    Step(0.2);
    EXPECT_EQ(calls, "m") << "the delays from the other thread start only now";
    Step();
    EXPECT_EQ(calls, "mf");
    Step(0.2);
    EXPECT_EQ(calls, "mft");

    TakeLines();
    EXPECT_FALSE(delayer.TryToDelayCall(100, nullptr));
    EXPECT_FALSE(delayer.TryToDelayCallFrames(0, Note('x')));
    EXPECT_EQ(TakeLines(), (Lines{"Stacktrace", "[ERROR] Action to call is null", "Stacktrace",
                                  "[ERROR] frames parameter need to be 1 or grater"}));
    engine::Destroy(runner);
    // Without its runner the delayer can't make calls any more and says so by returning false.
    EXPECT_FALSE(delayer.TryToDelayCall(100, Note('x')));
}

}  // namespace
}  // namespace framework
