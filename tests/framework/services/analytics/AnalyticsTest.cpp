/*
 * Checks how a purchase event travels from Analytics to the registered services, and how a
 * tracking request travels to the system prompt and back. One test records the calls of simple
 * listeners in a shared list. Another creates the AppsFlyer and GameAnalytics services and reads
 * what reaches a HostTracking. The last one plays the user by calling the handler that a fake
 * prompt has kept. HostTracking and the prompt are set up before the services are created.
 */
#include "framework/services/analytics/Analytics.h"

#include "framework/services/analytics/AnalyticsPurchaseEvent.h"
#include "framework/services/analytics/AppTracking.h"
#include "framework/services/analytics/AppsFlyerService.h"
#include "framework/services/analytics/GameAnalyticsService.h"
#include "platform/tracking/HostTracking.h"
#include "platform/tracking/ITrackingPrompt.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

// Writes its calls into a list that belongs to the test, so that a single list shows the order
// across several listeners. It holds only a reference, so the list must still exist whenever a
// listener is called.
class Listener final : public IAnalyticsService {
public:
    Listener(std::string name, Lines& calls) : _name(std::move(name)), _calls(calls) {}
    void Initialize() override { _calls.push_back(_name + " initialised"); }
    void SendPurchaseEvent(const AnalyticsPurchaseEvent& event) override {
        _calls.push_back(_name + " received " + event.itemId);
    }

private:
    const std::string _name;
    Lines& _calls;
};

using AnalyticsTest = ServicesFixture;

TEST_F(AnalyticsTest, ServicesAreNotifiedInOrderOfRegistration) {
    Analytics::Create(Create());
    auto& analytics = *locator->GetService<Analytics>();
    Lines calls;
    analytics.RegisterService(std::make_shared<Listener>("first", calls));
    analytics.RegisterService(std::make_shared<Listener>("second", calls));
    analytics.SendPurchaseEvent({.itemId = "gems"});
    analytics.Initialize();
    analytics.RegisterService(std::make_shared<Listener>("late", calls));
    // The expected list has one "initialised" line for each listener, so this second call must
    // reach only "late". It also shows "gems" before any initialisation: events are passed on at
    // once, not held back until Initialize.
    analytics.Initialize();
    analytics.SendPurchaseEvent({.itemId = "chest"});
    EXPECT_EQ(calls, (Lines{"first received gems", "second received gems", "first initialised",
                            "second initialised", "late initialised", "first received chest",
                            "second received chest", "late received chest"}));
}

TEST_F(AnalyticsTest, PurchaseEventsContainPriceAndCurrency) {
    platform::HostTracking tracking(engine, folder.path);
    Analytics::Create(Create());
    AppsFlyerService::Create(*locator);
    GameAnalyticsService::Create(*locator);
    locator->GetService<Analytics>()->SendPurchaseEvent(
        {.amount = 4.35, .currency = "EUR", .itemId = "gems"});

    ASSERT_EQ(tracking.Events().size(), 2u);
    const auto& [purchase, business] = std::tie(tracking.Events()[0], tracking.Events()[1]);
    EXPECT_EQ(purchase.name, "af_purchase");
    EXPECT_EQ(purchase.values, (platform::TrackingValues{
                                   {"af_currency", "EUR"}, {"af_revenue", "4.35"}, {"af_quantity", "1"}}));
    EXPECT_EQ(business.values[0].second, "EUR");
    // The amount is in hundredths here. In binary floating point 4.35 * 100 is slightly less than
    // 435, so cutting off the decimals instead of rounding would give 434.
    EXPECT_EQ(business.values[1].second, "435");

    // Two events are already stored, so adding MAX_EVENTS more must push out the oldest ones. That
    // is why the front is then "more" and no longer "af_purchase".
    for (std::size_t i = 0; i < platform::HostTracking::MAX_EVENTS; ++i) tracking.SendEvent("more", {});
    EXPECT_EQ(tracking.Events().size(), platform::HostTracking::MAX_EVENTS);
    EXPECT_EQ(tracking.Events().front().name, "more");
}

class Prompt final : public platform::ITrackingPrompt {
public:
    // Only keeps the handler, so the test decides when the user answers. The handler stays in
    // place after a call and can be called again.
    void Show(std::function<void(const std::string&)> handler) override { answer = std::move(handler); }
    std::function<void(const std::string&)> answer;
};

TEST_F(AnalyticsTest, TrackingStatusFollowsAnswerToSystemPrompt) {
    Prompt prompt;
    engine.Provide<platform::ITrackingPrompt>(prompt);
    Create();
    AppTrackingFactory::Create();
    auto& tracking = *locator->GetService<IAppTracking>();
    std::vector<AuthorizationStatus> answers;
    const auto request = [&] { tracking.RequestTracking([&](auto status) { answers.push_back(status); }); };
    request();
    prompt.answer("2");
    prompt.answer("no");
    request();
    EXPECT_EQ(answers, (std::vector{AuthorizationStatus::Authorized, AuthorizationStatus::Denied}));
}

}  // namespace
}  // namespace framework
