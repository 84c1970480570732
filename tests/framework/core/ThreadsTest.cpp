/*
 * Tests how background work and the main thread cooperate. `Start` hands an action to the worker,
 * which runs it on a pool thread and gives it the dispatcher and a handle for waiting and
 * shutdown. Actions for the main thread are queued in the dispatcher and run when the test, which
 * acts as the main thread, calls `Tick` or steps the engine. The tests order the threads with
 * latches, promises and polling instead of fixed delays.
 */
#include <future>
#include <latch>
#include <thread>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "framework/core/ApplicationController.h"
#include "framework/core/BackgroundWorker.h"
#include "framework/core/Dispatcher.h"
#include "framework/core/ThreadPool.h"
#include "framework/core/TimestampGenerator.h"
#include "tests/framework/core/RecordingLogger.h"
#include "tests/program/ExpectedExceptions.h"

namespace framework {
namespace {

using Lines = RecordingLogger::Lines;

class ThreadsTest : public testing::Test {
protected:
    ThreadsTest() { engine::log::SetEcho(false); }
    ~ThreadsTest() override { engine::log::SetEcho(true); }

    std::shared_ptr<IThreadRun> Start(BackgroundAction action, std::string_view name = "work") {
        return worker.TryExecuteOnBackgroundThread(std::move(action), name);
    }
    /// Waits until no thread is working, so that the next work runs on an idle one.
    void WaitForIdle() {
        while (!pool.GetThreadsInfo().inUse.empty()) std::this_thread::yield();
    }

    // The order of the members matters: later ones are built with references to earlier ones and
    // are destroyed first, so the worker and the pool go before the logger and dispatcher they
    // use.
    engine::Engine engine{{}};
    RecordingLogger logger;
    engine::TimeSource time;
    TimestampGenerator timestamps{time};
    ApplicationController controller;
    Dispatcher dispatcher{controller};
    ThreadPool pool{logger, timestamps, true};
    BackgroundWorker worker{pool, dispatcher, logger};
};

TEST_F(ThreadsTest, MainThreadRunsQueuedActionsInOrder) {
    std::string order;
    const auto say = [&](const char* word) { return [&order, word] { order += word; }; };
    dispatcher.TryExecuteOnMainThreadAsync(say("a"));
    // Queued from within a tick, "d" goes behind "c" but still runs in the same tick. "b" runs at
    // once, ahead of "c", because the caller is already on the main thread.
    dispatcher.TryExecuteOnMainThreadAsync([&] {
        dispatcher.TryExecuteOnMainThreadAsync(say("d"));
        EXPECT_TRUE(dispatcher.TryExecuteOnMainThread(say("b")));
    });
    // An empty action must be ignored; calling it would throw from `Tick`.
    dispatcher.TryExecuteOnMainThreadAsync(nullptr);
    dispatcher.TryExecuteOnMainThreadAsync(say("c"));
    EXPECT_EQ(order, "");
    dispatcher.Tick();
    EXPECT_EQ(order, "abcd");

    dispatcher.TryExecuteOnMainThreadAsync([] { throw std::runtime_error("no"); });
    dispatcher.TryExecuteOnMainThreadAsync(say("e"));
    // The exception leaves `Tick` and ends it early. "e" stays in the queue for the next tick.
    EXPECT_THROW(dispatcher.Tick(), std::runtime_error);
    EXPECT_EQ(order, "abcd");
    dispatcher.Tick();
    EXPECT_EQ(order, "abcde");
}

TEST_F(ThreadsTest, BackgroundWorkWaitsUntilTheMainThreadHasRunItsAction) {
    int value = 0;
    // The launch policy is needed: a deferred task would never become ready, and the loop below
    // would never end.
    auto results = std::async(std::launch::async, [&] {
        const bool ran = dispatcher.TryExecuteOnMainThread([&] { value = 1; });
        // Reading the plain int is fine here, because the call returns only after the main thread
        // has run the action.
        const int seen = value;
        // Returns true although the action throws: the result tells that the action was run. The
        // exception itself surfaces in `Tick` on the main thread, where it is counted.
        const bool failed = dispatcher.TryExecuteOnMainThread([] { throw std::runtime_error("no"); });
        return ran && seen == 1 && failed;
    });
    int failures = 0;
    // The main thread has to keep ticking instead of blocking on the result, since the other
    // thread is waiting for it.
    while (results.wait_for(std::chrono::seconds(0)) != std::future_status::ready) {
        try {
            dispatcher.Tick();
        } catch (const std::runtime_error&) {
            ++failures;
        }
    }
    EXPECT_TRUE(results.get());
    EXPECT_EQ(failures, 1);
}

TEST_F(ThreadsTest, QuitRunsAllAcceptedActions) {
    tests::ExpectExceptions();
    constexpr int THREADS = 4;
    std::atomic<int> taken = 0;
    int run = 0;
    std::latch started(THREADS);
    for (int i = 0; i < THREADS; ++i) {
        Start([&, i](IDispatcher& main, IThreadRun&) {
            started.count_down();
            const auto count = [&] { ++run; };
            // Threads with an odd number wait for each action, the others only queue it. Both go
            // on until the dispatcher refuses, so `taken` is the number of accepted actions. `run`
            // needs no atomic because only the main thread changes it.
            while (i % 2 ? main.TryExecuteOnMainThread(count) : main.TryExecuteOnMainThreadAsync(count))
                ++taken;
        });
    }
    // Makes sure that all four threads are at work when the application quits.
    started.wait();
    // This failure must not keep the remaining actions or the quit handler from running.
    dispatcher.TryExecuteOnMainThreadAsync([] { throw std::runtime_error("no"); });
    int later = 0;
    struct Later : WeakTarget {
        explicit Later(int& n) : calls(n) {}
        void OnQuit() { ++calls; }
        int& calls;
    } settings(later);
    controller.AddOnApplicationQuit(Bind<&Later::OnQuit>(&settings));

    engine.Quit();
    engine.Step();
    pool.Shutdown();
    // The actions refer to locals of this test, so the threads must have ended before these are
    // read or destroyed.
    ASSERT_TRUE(pool.WaitForEnd(std::chrono::seconds(60)));
    EXPECT_EQ(run, taken);
    EXPECT_EQ(later, 1);
    EXPECT_FALSE(dispatcher.TryExecuteOnMainThreadAsync([] {}));
    // On the main thread an action runs directly and needs no queue, so this still works after
    // quitting, unlike the queued call above.
    EXPECT_TRUE(dispatcher.TryExecuteOnMainThread([&] { ++later; }));
    EXPECT_EQ(later, 2);
    const std::size_t lines = logger.lines.size();
    EXPECT_EQ(Start([](IDispatcher&, IThreadRun&) {}), nullptr);
    // Work that comes after the shutdown is refused with null and without a log line.
    EXPECT_EQ(logger.lines.size(), lines);
}

TEST_F(ThreadsTest, EachActionHasItsOwnThreadAndIdleThreadsAreReused) {
    // Keeps its thread busy until it is resumed, so that the second action can't reuse the thread
    // of the first.
    const auto nothing = [](IDispatcher&, IThreadRun& run) { run.Wait(); };
    const auto first = Start(nothing, "first");
    const auto second = Start(nothing, "");
    auto threads = pool.GetThreadsInfo();
    ASSERT_EQ(threads.inUse.size(), 2u);
    EXPECT_EQ(threads.inUse[0].threadName, "Vantorel Thread Pool thread #1");
    EXPECT_EQ(threads.inUse[0].currentActionName, "first");
    EXPECT_EQ(threads.inUse[1].currentActionName, "unnamed action");
    second->Resume();
    first->Resume();
    WaitForIdle();
    first->Shutdown();
    second->Shutdown();

    // Shutting down finished work doesn't affect the next work on the same thread.
    std::promise<bool> isRunning;
    Start([&](IDispatcher&, IThreadRun& run) {
        isRunning.set_value(!run.IsShutdown());
        // Throws an int on purpose: exceptions that don't derive from `std::exception` have to be
        // caught as well, and the thread must survive them.
        throw 1;
    });
    EXPECT_TRUE(isRunning.get_future().get());
    WaitForIdle();
    threads = pool.GetThreadsInfo();
    ASSERT_EQ(threads.free.size(), 2u);
    EXPECT_EQ(threads.free[0].currentActionName, "(finished) work");
    // The thread counts as free a moment before it starts waiting.
    while (pool.GetThreadsInfo().free[0].status != ThreadStatus::Waiting) std::this_thread::yield();

    // The action has already failed by now. The lines expected below therefore show that `Tick` is
    // what logs the exception, not the background thread.
    logger.lines.clear();
    pool.Tick();
    EXPECT_EQ(logger.lines, (Lines{"Exception in background thread", "exception"}));

    const auto stopped = Start(nothing);
    stopped->Shutdown();
    WaitForIdle();
    EXPECT_EQ(pool.GetThreadsInfo().free.size(), 1u) << "shutting down the work also ends its thread";
    EXPECT_TRUE(pool.IsRunning(false)) << "the idle thread can still take work";
}

TEST_F(ThreadsTest, WaitEndsAfterResumeTimeoutOrShutdown) {
    // Holds the action back until both calls of `Resume` are done, so that its first `Wait` surely
    // comes after them.
    std::promise<void> proceed;
    std::vector<std::string> infos;
    std::vector<bool> results;
    const auto run = Start([&](IDispatcher&, IThreadRun& self) {
        const auto note = [&](bool result) {
            results.push_back(result);
            infos.push_back(self.LastDebugInfo());
        };
        proceed.get_future().wait();
        note(self.Wait("resumed before"));
        note(self.Wait(0, "no time"));
        note(self.Wait(1, "time runs out"));
        note(self.Wait("until the end"));
        note(self.Wait(5, "after the end"));
        note(self.Wait(0, "after the end"));
    });
    run->Resume("early");
    run->Resume("early");
    proceed.set_value();
    while (run->LastDebugInfo() != "Wait() : until the end") std::this_thread::yield();
    // The loop above has seen the fourth `Wait` announce itself, so the shutdown is what ends it.
    run->Shutdown();
    WaitForIdle();
    // The result tells whether the work may go on, not whether it was resumed: a timeout also
    // gives true. From the shutdown on, each `Wait` returns false without waiting. A time of 0 is
    // checked before the shutdown, which is why the last text names the wait time although the
    // result is false.
    EXPECT_EQ(results, (std::vector<bool>{true, true, true, false, false, false}));
    EXPECT_EQ(infos, (std::vector<std::string>{
                         "Wait() : resumed before",
                         "Wait(0) : no time => neglected because of negative wait time",
                         "Wait(1) : time runs out",
                         "Resume() : shutdown",
                         "Wait(5) : after the end => neglected because of shutdown",
                         "Wait(0) : after the end => neglected because of negative wait time",
                     }));
    EXPECT_TRUE(run->CancellationToken().stop_requested());
}

}  // namespace
}  // namespace framework
