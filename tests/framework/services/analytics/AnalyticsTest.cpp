#include "framework/services/analytics/Analytics.h"

#include "framework/services/analytics/AnalyticsPurchaseEvent.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

class Listener final : public IAnalyticsService {
public:
    Listener(std::string name, Lines& calls) : _name(std::move(name)), _calls(calls) {}
    void Initialize() override { _calls.push_back(_name + " starts"); }
    void SendPurchaseEvent(const AnalyticsPurchaseEvent& event) override {
        _calls.push_back(_name + " hears of " + event.itemId);
    }

private:
    const std::string _name;
    Lines& _calls;
};

using AnalyticsTest = ServicesFixture;

TEST_F(AnalyticsTest, TellsEverybodyInTheOrderTheyCame) {
    Analytics::Create(Create());
    auto& analytics = *locator->GetService<Analytics>();
    Lines calls;
    analytics.RegisterService(std::make_shared<Listener>("first", calls));
    analytics.RegisterService(std::make_shared<Listener>("second", calls));
    analytics.SendPurchaseEvent({.itemId = "gems"});
    analytics.Initialize();
    analytics.RegisterService(std::make_shared<Listener>("late", calls));
    analytics.Initialize();
    analytics.SendPurchaseEvent({.itemId = "chest"});
    EXPECT_EQ(calls,
              (Lines{"first hears of gems", "second hears of gems", "first starts", "second starts",
                     "late starts", "first hears of chest", "second hears of chest", "late hears of chest"}));
}

}  // namespace
}  // namespace framework
