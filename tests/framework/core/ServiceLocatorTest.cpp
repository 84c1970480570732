/*
 * Tests how the locator registers services by type, runs tickers, reports frames to other threads
 * and passes on pause and focus. Each test calls `Create` from the fixture before it uses
 * `locator`, which is null until then. Where log lines matter, `TakeLines` returns and clears what
 * was collected, so a comparison covers only the lines since the previous call.
 */
#include <thread>

#include "framework/core/Services.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

struct IGreeter : ICustomService {};
struct Greeter : IGreeter {};
struct GreeterPart : engine::Component, IGreeter {};

using ServiceLocatorTest = ServicesFixture;

TEST_F(ServiceLocatorTest, ServicesExistOnlyAsLongAsTheLocator) {
    Lines errors;
    // `TakeLines` can't be used here, because it is fed by the logger of a locator that doesn't
    // exist yet. The listener refers to the local `errors`, so it has to be removed before this
    // test ends.
    const int listener =
        engine::log::AddMainThreadListener([&](const auto& error) { errors.push_back(error.text); });
    EXPECT_FALSE(Services::Initialized());
    EXPECT_EQ(errors, Lines{});
    EXPECT_EQ(Services::Core(), nullptr);
    EXPECT_EQ(Services::Log(), nullptr);
    // One line for each of the two getters. `Initialized` can be asked without logging an error.
    EXPECT_EQ(errors, (Lines{"MISSING SERVICE LOCATOR", "MISSING SERVICE LOCATOR"}));
    engine::log::RemoveListener(listener);
    Create();
    EXPECT_EQ(Services::Core(), locator.get());
    locator.reset();
    EXPECT_FALSE(Services::Initialized());
}

TEST_F(ServiceLocatorTest, ServicesAreRegisteredByTheGivenType) {
    Create();
    // The log gives type names with their namespaces, and the types of this test are in the
    // unnamed one.
    const std::string scope = "framework::(anonymous namespace)::";
    Greeter greeter, other;
    locator->AddService<IGreeter>(&greeter);
    locator->AddService<IGreeter>(&other);
    locator->AddService<Greeter>(&greeter);
    EXPECT_EQ(TakeLines(),
              (Lines{
                  "added custom service: " + scope + "Greeter as " + scope + "IGreeter",
                  "Stacktrace",
                  "[ERROR] service already added, skipping: " + scope + "Greeter as " + scope + "IGreeter",
                  "added custom service: " + scope + "Greeter",
              }));
    EXPECT_EQ(locator->GetService<IGreeter>(), &greeter);
    // The same object is listed twice because it is registered under two types. The skipped
    // `other` doesn't appear.
    EXPECT_EQ(locator->GetAllCustomServices(), (std::vector<ICustomService*>{&greeter, &greeter}));

    locator->RemoveService<IGreeter>(&other);
    EXPECT_EQ(TakeLines(), Lines{});
    EXPECT_FALSE(locator->HasService<IGreeter>());
    EXPECT_EQ(locator->GetService<IGreeter>(), nullptr);
    locator->RemoveService<Greeter>();
    locator->RemoveService<Greeter>();
    // The first error comes from `GetService`; `HasService` reports a missing service without
    // logging. Removing `Greeter` a second time only logs a warning.
    EXPECT_EQ(TakeLines(), (Lines{
                               "Stacktrace",
                               "[ERROR] cannot find service: " + scope + "IGreeter",
                               "custom service removed: " + scope + "Greeter",
                               "Stacktrace",
                               "[WARNING] custom service not found: " + scope + "Greeter",
                           }));
}

TEST_F(ServiceLocatorTest, DestroyedComponentCountsAsRemoved) {
    Create();
    auto& part = engine.GetScene().Create("part").Add<GreeterPart>();
    locator->AddService<IGreeter>(&part);
    EXPECT_EQ(locator->GetService<IGreeter>(), &part);
    // There is no `Step` after this, so the lookup must notice the destroyed component at once,
    // not when the frame ends. The dead entry must not block its type either: adding the next
    // service would otherwise be skipped as a duplicate.
    engine::Destroy(part.Owner());
    EXPECT_EQ(locator->TryGetService<IGreeter>(), nullptr);
    const auto next = std::make_shared<Greeter>();
    locator->AddService<IGreeter>(next);
    EXPECT_EQ(locator->GetService<IGreeter>(), next.get());
}

struct Ticker : IMainThreadTicker {
    void Tick() override {
        ++ticks;
        // Empties `act` before calling it, so that an action runs in one tick only, even if it
        // throws.
        if (act) std::exchange(act, nullptr)();
    }
    int ticks = 0;
    std::function<void()> act;
};

TEST_F(ServiceLocatorTest, ExceptionInATickerStopsTheLaterOnesForOneTick) {
    Create();
    Ticker first, second, third;
    locator->AddTicker(&first);
    locator->AddTicker(&second);
    // `third` is added before the exception, so it is registered but must wait for the next tick,
    // just like `second`.
    first.act = [&] {
        locator->AddTicker(&third);
        throw std::runtime_error("no");
    };
    EXPECT_THROW(locator->Tick(), std::runtime_error);
    EXPECT_EQ(second.ticks + third.ticks, 0);
    // In this tick `first` adds `second` again while the tickers are being run. `second` then runs
    // at its old place and once more at the end, which gives 2.
    first.act = [&] { locator->AddTicker(&second); };
    locator->Tick();
    EXPECT_EQ(second.ticks, 2) << "a ticker that is added twice runs twice, starting in the same frame";
    EXPECT_EQ(third.ticks, 1);
}

TEST_F(ServiceLocatorTest, BackgroundThreadsSeeTheLastTickedFrameNegated) {
    const auto frameOnOtherThread = [&] {
        // Starts with a value that neither check below expects, so a thread that fails to set it
        // is noticed.
        int frame = 1;
        std::thread([&] { frame = locator->FrameCountProvider().GetFrameCount(); }).join();
        return frame;
    };
    Create();
    engine.Step();
    EXPECT_EQ(locator->FrameCountProvider().GetFrameCount(), 1);
    // The engine is at frame 1, but the locator hasn't ticked yet, so other threads still get 0.
    EXPECT_EQ(frameOnOtherThread(), 0);
    locator->Tick();
    // Moves the engine on without ticking the locator: other threads keep getting the 1 of the
    // last tick, as -1.
    engine.Step();
    EXPECT_EQ(frameOnOtherThread(), -1);
}

TEST_F(ServiceLocatorTest, HandlersAreNotifiedOfPauseAndFocus) {
    Create();
    struct Sleeper : WeakTarget {
        void OnPause(bool isPaused) { pauses.push_back(isPaused); }
        void OnFocus(bool hasFocus) { focuses.push_back(hasFocus); }
        std::vector<bool> pauses, focuses;
    } sleeper;
    locator->ApplicationController().AddOnApplicationPause(Bind<&Sleeper::OnPause>(&sleeper));
    locator->ApplicationController().AddOnApplicationFocus(Bind<&Sleeper::OnFocus>(&sleeper));
    // Drops the lines logged so far, because the last check compares the complete list.
    TakeLines();
    engine.NotifyFocus(false);
    engine.NotifyPause(true);
    engine.NotifyPause(false);
    engine.GetScene().Clear();
    engine.Step();
    EXPECT_EQ(sleeper.pauses, (std::vector<bool>{true, false}))
        << "handlers are still called after a scene change";
    EXPECT_EQ(sleeper.focuses, std::vector<bool>{false});
    EXPECT_EQ(TakeLines(),
              (Lines{"application focused: False", "application paused: True", "application paused: False"}));
}

}  // namespace
}  // namespace framework
