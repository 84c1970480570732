/*
 * Checks how events travel from the thread that raises them to the subscribed listeners. Rise only
 * queues an event; the dispatcher's tick then delivers it on the test's thread. The board records
 * what reaches it in a shared list, which the fixture clears for each test and Deliver empties
 * after each tick.
 */
#include "framework/core/EventsHub.h"

#include <thread>

#include "engine/core/Engine.h"
#include "framework/core/ApplicationController.h"
#include "framework/core/Dispatcher.h"
#include "tests/framework/core/RecordingLogger.h"

namespace framework {
namespace {

struct Scored : IEventData {
    explicit Scored(int p) : points(p) {}
    std::string ToString() const override { return std::to_string(points) + " points"; }
    int points;
};
// Derives from Scored so that a hub which also matched base classes would be caught delivering it
// to the Scored listener.
struct ScoredTwice : Scored {
    using Scored::Scored;
};

// Kept outside the board so that it can still be read after the board has been destroyed.
std::vector<int> deliveredPoints;

class Board : public engine::Component, public IEventListener<Scored>, public IEventListener<ScoredTwice> {
public:
    std::function<void()> onScored;

private:
    void OnEvent(const Scored& e) override {
        deliveredPoints.push_back(e.points);
        // The callback is taken out before it is called, so it runs once even though the event it
        // raises comes back to this same listener.
        if (onScored) std::exchange(onScored, nullptr)();
    }
    // Doubling the points shows which of the two overloads was called.
    void OnEvent(const ScoredTwice& e) override { deliveredPoints.push_back(2 * e.points); }
};

class EventsHubTest : public testing::Test {
protected:
    EventsHubTest() { deliveredPoints.clear(); }

    std::vector<int> Deliver() {
        dispatcher.Tick();
        return std::exchange(deliveredPoints, {});
    }

    engine::Engine engine{{}};
    RecordingLogger logger;
    ApplicationController controller;
    Dispatcher dispatcher{controller};
    EventsHub hub{&logger, &dispatcher};
    Board& board = engine.GetScene().Create("board").Add<Board>();
};

using Points = std::vector<int>;

TEST_F(EventsHubTest, DeliversEventsOnTheNextTickToListenersOfTheirExactClass) {
    hub.Subscribe<Scored>(&board);
    // Subscribing the same listener twice must not deliver an event twice: the tick below yields a
    // single 1.
    hub.Subscribe<Scored>(&board);
    hub.Rise(std::make_shared<Scored>(1));
    hub.Rise(std::make_shared<ScoredTwice>(2));
    EXPECT_EQ(deliveredPoints, Points{});
    EXPECT_EQ(Deliver(), Points{1});

    hub.Subscribe<ScoredTwice>(&board);
    // A list keeps its order across event classes: 3 arrives doubled as 6, then 4 and 5.
    hub.Rise({std::make_shared<ScoredTwice>(3), std::make_shared<Scored>(4), std::make_shared<Scored>(5)});
    EXPECT_EQ(Deliver(), (Points{6, 4, 5}));

    hub.Unsubscribe<Scored>(&board);
    // Events may be raised on another thread. The 6 has no listener left, while the 7 arrives as
    // 14.
    std::thread([&] {
        hub.Rise(std::make_shared<Scored>(6));
        hub.Rise(std::make_shared<ScoredTwice>(7));
    }).join();
    EXPECT_EQ(Deliver(), Points{14});

    // The board is destroyed without unsubscribing, and the hub must notice this and skip it.
    engine::Destroy(board.Owner());
    hub.Rise(std::make_shared<ScoredTwice>(8));
    EXPECT_EQ(Deliver(), Points{});
}

TEST_F(EventsHubTest, EventRaisedByAListenerIsDeliveredAfterQueuedOnes) {
    hub.Subscribe<Scored>(&board);
    board.onScored = [&] { hub.Rise(std::make_shared<Scored>(3)); };
    hub.Rise(std::make_shared<Scored>(1));
    hub.Rise(std::make_shared<Scored>(2));
    // The 3 is raised while the 1 is being delivered. It still arrives in the same tick, but
    // behind the 2 that was already queued.
    EXPECT_EQ(Deliver(), (Points{1, 2, 3}));
}

TEST_F(EventsHubTest, LogsInvalidEventsAlwaysAndOthersWhenEnabled) {
    hub.Rise(nullptr);
    // A null event is reported when its turn comes in the tick, not when it is raised.
    EXPECT_EQ(logger.lines, RecordingLogger::Lines{});
    Deliver();
    std::vector<std::shared_ptr<const IEventData>> events;
    hub.Rise(events);
    hub.SetLoggingEnabled(true);
    events.push_back(std::make_shared<Scored>(1));
    hub.Rise(events);
    Deliver();
    EXPECT_EQ(logger.lines, (RecordingLogger::Lines{
                                "[EVENTS_HUB] neglecting null event",
                                "[EVENTS_HUB] multiple events is null or empty",
                                "[EVENTS_HUB] rising multiple events, count: 1",
                                "[EVENTS_HUB] rising event: Scored\n1 points",
                            }));
}

}  // namespace
}  // namespace framework
