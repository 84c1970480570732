/*
 * Checks when routines resume, how they end and when their locals are destroyed. Time is manual
 * and moves on by exactly what Frame is given, so each test can count frames and seconds. The
 * tests start coroutines on a component, step the engine and read the results through pointers
 * handed to the coroutines. Those pointers must stay valid until the last step that uses them.
 */
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "tests/program/ExpectedExceptions.h"

namespace engine {
namespace {

class Runner : public Component {};

class Routines : public testing::Test {
protected:
    Routines() { log::SetEcho(false); }

    void Frame(double seconds = 0.1) {
        time.Advance(seconds);
        engine.Step();
    }

    // Declared before the engine, which keeps a pointer to it: members are destroyed in reverse
    // order, so the clock outlives the engine.
    ManualTime time;
    Engine engine{{.time = &time}};
    Runner& runner = engine.GetScene().Create("runner").Add<Runner>();
};

// The wait is taken by value, so it lives in the coroutine frame as long as the routine is
// suspended on it.
template <class Waited>
Routine SetAfter(Waited wait, int* value) {
    co_await wait;
    *value = 1;
}

Routine SetImmediately(int* value) {
    *value = 1;
    // Makes this function a coroutine although it never waits.
    co_return;
}

TEST_F(Routines, EachKindOfWaitEndsInTheRightFrame) {
    int immediately = 0, next = 0, third = 0, scaled = 0, real = 0, negative = 0, until = 0;
    runner.StartRoutine(SetImmediately(&immediately));
    EXPECT_EQ(immediately, 1) << "the first step runs inside the start call";
    runner.StartRoutine(SetAfter(NextFrame(), &next));
    runner.StartRoutine(SetAfter(Frames(3), &third));
    runner.StartRoutine(SetAfter(Seconds(0.25f), &scaled));
    runner.StartRoutine(SetAfter(RealSeconds(0.25f), &real));
    // A negative time and a condition that is already true still suspend: both routines go on in
    // the next frame, not in the start call.
    runner.StartRoutine(SetAfter(Seconds(-1), &negative));
    runner.StartRoutine(SetAfter(Until([] { return true; }), &until));
    EXPECT_EQ(next + third + scaled + real + negative + until, 0);
    Frame();
    EXPECT_EQ(next + negative + until, 3);
    EXPECT_EQ(third + scaled + real, 0);
    // Real time goes on from 0.1 s. The second frame brings it to 0.2 s, short of 0.25; the third
    // brings it to 0.3 s and is also the last of the three counted frames.
    engine.GetClock().SetTimeScale(0);
    Frame();
    EXPECT_EQ(third + real, 0);
    Frame();
    EXPECT_EQ(third + real, 2);
    EXPECT_EQ(scaled, 0) << "game time has stopped";
    engine.GetClock().SetTimeScale(1);
    // Game time stood still at 0.1 s, so 0.2 s more makes 0.3 s and passes the 0.25 s.
    Frame(0.2);
    EXPECT_EQ(scaled, 1);
}

struct DestructionCounter {
    int* destroyed;
    ~DestructionCounter() { ++*destroyed; }
};

Routine Inner(int* destroyed, int* steps) {
    const DestructionCounter counter{destroyed};
    for (;;) {
        ++*steps;
        co_await NextFrame();
    }
}

// Awaits a routine that never ends, so stopping the outer one has to destroy two nested coroutine
// frames, each with its own counter.
Routine Outer(int* destroyed, int* steps) {
    const DestructionCounter counter{destroyed};
    co_await Inner(destroyed, steps);
}

TEST_F(Routines, StoppingOrLosingTheOwnerDestroysLocalsImmediately) {
    struct Case {
        const char* name;
        std::function<void(Runner&, RoutineHandle&)> end;
    } cases[] = {
        {"stopped",
         [](Runner& r, RoutineHandle& h) {
             EXPECT_TRUE(r.StopRoutine(h));
             EXPECT_FALSE(r.StopRoutine(h));
         }},
        {"deactivated",
         [](Runner& r, RoutineHandle&) {
             // Activating the node again must not revive the routine, which the unchanged step
             // count after the next frame shows.
             r.Owner().SetActive(false);
             r.Owner().SetActive(true);
         }},
        {"destroyed", [](Runner& r, RoutineHandle&) { Destroy(r.Owner()); }},
        {"component destroyed", [](Runner& r, RoutineHandle&) { Destroy(r); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Runner& owner = engine.GetScene().Create("owner").Add<Runner>();
        int destroyed = 0, steps = 0;
        RoutineHandle handle = owner.StartRoutine(Outer(&destroyed, &steps));
        Frame();
        // One step ran inside StartRoutine and one in the frame.
        EXPECT_EQ(steps, 2);
        c.end(owner, handle);
        EXPECT_EQ(destroyed, 2) << "both locals must be destroyed before the call returns";
        Frame();
        EXPECT_EQ(steps, 2);
    }
    runner.Owner().SetActive(false);
    // An inactive owner refuses the routine and returns an empty handle. The null pointer would be
    // written to if the body ran at all.
    EXPECT_FALSE(runner.StartRoutine(SetImmediately(nullptr)));
}

Routine Failing() {
    co_await NextFrame();
    throw std::runtime_error("broken step");
}

Routine Catching(std::string* text) {
    try {
        co_await Failing();
    } catch (const std::exception& e) {
        *text = e.what();
    }
}

// Takes the handle by address because the first step runs inside StartRoutine, before the caller
// has the handle. It is read only after the first wait.
Routine StoppingItself(Runner* owner, RoutineHandle* handle, int* destroyed) {
    const DestructionCounter counter{destroyed};
    co_await NextFrame();
    owner->StopRoutine(*handle);
    // A running routine is not destroyed under its own feet: the locals live until the next wait,
    // where it ends.
    EXPECT_EQ(*destroyed, 0);
    co_await NextFrame();
    ADD_FAILURE() << "continued after it was stopped";
}

TEST_F(Routines, ExceptionEndsItsRoutineAndReachesTheAwaitingOne) {
    tests::ExpectExceptions();
    std::vector<std::string> messages;
    const int listener =
        log::AddMainThreadListener([&](const log::Message& m) { messages.push_back(m.text); });
    std::string caught;
    int next = 0;
    runner.StartRoutine(Failing());
    // The exception passes through co_await into the catch block, so only the routine started
    // directly logs a message, and the third routine still runs in the same frame.
    runner.StartRoutine(Catching(&caught));
    runner.StartRoutine(SetAfter(NextFrame(), &next));
    Frame();
    log::RemoveListener(listener);
    EXPECT_EQ(caught, "broken step");
    EXPECT_EQ(next, 1);
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_NE(messages[0].find("broken step"), std::string::npos);
}

TEST_F(Routines, ConditionCanStopItsOwnRoutine) {
    int value = 0;
    RoutineHandle handle;
    // The lambda refers to the handle, which is assigned before the first frame evaluates the
    // condition. The text is too long for a typical small string buffer, so its memory would be
    // freed if the captures were destroyed early.
    handle = runner.StartRoutine(SetAfter(Until([this, &handle, text = std::string(100, 'x')] {
                                              runner.StopRoutine(handle);
                                              EXPECT_EQ(text.size(), 100u)
                                                  << "captures must stay valid until the condition returns";
                                              return true;
                                          }),
                                          &value));
    Frame();
    Frame();
    // The stop wins over the condition's true result.
    EXPECT_EQ(value, 0);
}

TEST_F(Routines, RoutineCanStopItself) {
    int destroyed = 0;
    RoutineHandle handle = runner.StartRoutine(StoppingItself(&runner, &handle, &destroyed));
    Frame();
    Frame();
    EXPECT_EQ(destroyed, 1);
}

}  // namespace
}  // namespace engine
