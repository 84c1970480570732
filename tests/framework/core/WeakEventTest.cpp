/*
 * Tests an event that doesn't keep its handlers alive and skips those whose object is gone.
 * Handlers append to `received`, so one comparison checks who was called, in which order and with
 * which value. Later tests change or destroy the event and its handlers during a call, let
 * handlers throw, and raise the event on several threads. Those with threads count in atomics
 * instead, because `received` has no lock.
 */
#include "framework/core/WeakEvent.h"

#include <thread>

#include "engine/core/Engine.h"
#include "engine/core/Node.h"

namespace framework {
namespace {

std::vector<int> received;

class Service : public WeakTarget {
public:
    explicit Service(WeakEvent<int>& event) { event.Subscribe<&Service::OnValue>(this); }
    void OnValue(int value) { received.push_back(value); }
    // A handler may leave out the parameter of the event. The -1 sets its calls apart from those
    // of `OnValue`.
    void OnAnything() { received.push_back(-1); }
};

class ListeningScreen : public engine::Component {
public:
    // Takes a reference where the event has a plain int, which must be accepted too. The factor 10
    // marks calls to this class.
    void OnValue(const int& value) { received.push_back(value * 10); }
};

void OnValueAnywhere(int value) {
    received.push_back(value * 100);
}

class WeakEventTest : public testing::Test {
protected:
    // The list is global and would otherwise still hold the values of the previous test.
    WeakEventTest() { received.clear(); }

    std::vector<int> Raise(int value) {
        received.clear();
        event.Raise(value);
        return received;
    }

    WeakEvent<int> event;
};

using Values = std::vector<int>;

TEST_F(WeakEventTest, SameObjectAndMethodCanSubscribeOnlyOnce) {
    Service first(event);
    Service second(event);
    EXPECT_FALSE(event.Subscribe<&Service::OnValue>(&first));
    EXPECT_TRUE(event.Subscribe<&Service::OnAnything>(&first));
    EXPECT_TRUE(event.Subscribe(Bind<&OnValueAnywhere>()));
    EXPECT_FALSE(event.Subscribe(Bind<&OnValueAnywhere>()));
    EXPECT_FALSE(event.Subscribe<&Service::OnValue>(static_cast<Service*>(nullptr)));
    // Handlers are called in the order of their subscription: both services, then `OnAnything`,
    // then the free function. The refused subscriptions add no calls.
    EXPECT_EQ(Raise(2), (Values{2, 2, -1, 200}));

    event.Unsubscribe<&Service::OnValue>(&first);
    // Unsubscribing again has no effect. In particular, it must not remove the same method of
    // `second`.
    event.Unsubscribe<&Service::OnValue>(&first);
    event.Unsubscribe(Bind<&OnValueAnywhere>());
    EXPECT_EQ(Raise(3), (Values{3, -1}));
}

TEST_F(WeakEventTest, DestroyedObjectsAreNotCalled) {
    engine::Engine engine({});
    engine::Node& node = engine.GetScene().Create("screen");
    auto& screen = node.Add<ListeningScreen>();
    auto service = std::make_unique<Service>(event);
    event.Subscribe<&ListeningScreen::OnValue>(&screen);
    EXPECT_EQ(Raise(1), (Values{1, 10}));

    service.reset();
    EXPECT_EQ(Raise(1), Values{10});
    EXPECT_EQ(event.HandlerCount(), 1u);

    // The object is destroyed, but stays in memory until the frame ends.
    engine::Destroy(node);
    // A pointer to the destroyed component can still be read here, so the event has to check the
    // state of the object, not just its memory.
    EXPECT_FALSE(event.Subscribe<&ListeningScreen::OnValue>(&screen));
    EXPECT_EQ(Raise(1), Values{});
    EXPECT_EQ(event.HandlerCount(), 0u);
}

/// A handler that can change the event and destroy itself while it is called.
struct ChangingHandler : WeakTarget, std::enable_shared_from_this<ChangingHandler> {
    // Takes the pointer by reference, so that a test can destroy the event through it.
    // `weak_from_this` is still empty in a constructor, so the event can't get hold of the shared
    // owner when it subscribes here, only later.
    explicit ChangingHandler(std::unique_ptr<WeakEvent<int>>& e) : event(e) {
        event->Subscribe<&ChangingHandler::OnValue>(this);
    }
    void OnValue(int value) {
        // Moves the action out before calling it. That keeps a nested `Raise` from running it
        // again, and keeps the function alive if it destroys this object. The next line still
        // reads `offset`, so the object itself must survive until the call ends.
        if (change) std::exchange(change, nullptr)();
        received.push_back(value + offset);
    }
    std::unique_ptr<WeakEvent<int>>& event;
    std::function<void()> change;
    int offset = 0;
};

TEST_F(WeakEventTest, RaiseCallsTheHandlersSubscribedWhenItStarts) {
    auto changing = std::make_unique<WeakEvent<int>>();
    auto first = std::make_shared<ChangingHandler>(changing);
    ChangingHandler second(changing);
    second.offset = 100;
    std::unique_ptr<Service> late;
    first->change = [&] {
        changing->Unsubscribe<&ChangingHandler::OnValue>(&second);
        late = std::make_unique<Service>(*changing);
        changing->Raise(1);
    };
    changing->Raise(2);
    // The outer call starts with `first` and `second`. Within it, the inner call reaches `first`
    // and `late`, which gives 1 and 1. The outer call then adds 2 and still calls `second`,
    // although it is unsubscribed by now: 2 + 100.
    EXPECT_EQ(received, (Values{1, 1, 2, 102})) << "the inner call uses the changed list";

    received.clear();
    first->change = [&] {
        first.reset();
        changing.reset();
    };
    changing->Raise(3);
    // The second 3 comes from `late`, which is called after the event object is gone. `Raise` must
    // therefore not touch the event's own members after a handler returns.
    EXPECT_EQ(received, (Values{3, 3})) << "a handler may destroy its own object and the event";
}

TEST_F(WeakEventTest, SharedObjectStaysAliveWhileAnotherThreadCallsIt) {
    static std::atomic<int> lateCalls{0};
    struct Reporter : WeakTarget, std::enable_shared_from_this<Reporter> {
        ~Reporter() { isComplete = false; }
        void OnValue() {
            // Checks before and after giving way to other threads, so that a destructor running
            // during the call is noticed.
            if (!isComplete) ++lateCalls;
            std::this_thread::yield();
            if (!isComplete) ++lateCalls;
        }
        std::atomic<bool> isComplete{true};
    };
    std::atomic<bool> isOver{false};
    std::thread thread([&] {
        while (!isOver) event.Raise(1);
    });
    // The temporary pointer is the only owner and ends with this statement. The object is then
    // destroyed at once, unless the other thread is just calling it and holds it a little longer.
    for (int i = 0; i < 2000; ++i) event.Subscribe<&Reporter::OnValue>(std::make_shared<Reporter>().get());
    isOver = true;
    thread.join();
    EXPECT_EQ(lateCalls, 0);
}

TEST_F(WeakEventTest, ExceptionStopsRaiseButNotRaiseToAll) {
    struct Failing : WeakTarget {
        void OnValue() { throw std::runtime_error("no"); }
    } failing;
    event.Subscribe<&Failing::OnValue>(&failing);
    Service service(event);
    EXPECT_THROW(event.Raise(1), std::runtime_error);
    // The service subscribed after the failing handler, so the exception ends `Raise` before its
    // turn.
    EXPECT_EQ(received, Values{});
    event.RaiseToAll(1, [](const std::exception_ptr&) { received.push_back(-5); });
    // `RaiseToAll` hands the exception to the given function and goes on to the service.
    EXPECT_EQ(received, (Values{-5, 1}));
}

TEST_F(WeakEventTest, ThreadsCanRaiseWhileHandlersSubscribeAndUnsubscribe) {
    struct Counter : WeakTarget {
        void OnValue(int value) { sum += value; }
        std::atomic<int> sum{0};
    } always, guest;
    constexpr int ROUNDS = 2000;
    std::vector<std::thread> threads;
    // Subscribe on all threads at once: the first `Subscribe` creates the event's state, and other threads
    // may subscribe and raise the event meanwhile.
    for (int i = 0; i < 4; ++i) {
        threads.emplace_back([&] {
            // All threads subscribe the same object and method, but it counts once. Each thread
            // does so before its first `Raise`, so none of its calls can miss the handler.
            event.Subscribe<&Counter::OnValue>(&always);
            for (int round = 0; round < ROUNDS; ++round) event.Raise(1);
        });
    }
    // Keeps changing the list while the threads raise the event. How often `guest` is called
    // depends on timing and isn't checked.
    for (int round = 0; round < ROUNDS; ++round) {
        event.Subscribe<&Counter::OnValue>(&guest);
        event.Unsubscribe<&Counter::OnValue>(&guest);
    }
    for (std::thread& thread : threads) thread.join();
    // Four threads with 2000 calls each, adding 1 every time, give 8000. A lost or doubled call
    // would change the sum.
    EXPECT_EQ(always.sum, 4 * ROUNDS);
}

}  // namespace
}  // namespace framework
