#pragma once

namespace framework {

struct AnalyticsPurchaseEvent;

/// An analytics service that is notified of the player's purchases.
class IAnalyticsService {
public:
    virtual ~IAnalyticsService() = default;

    virtual void Initialize() = 0;
    virtual void SendPurchaseEvent(const AnalyticsPurchaseEvent& event) = 0;
};

}  // namespace framework
