#pragma once

namespace framework {

struct AnalyticsPurchaseEvent;

/// One of those who are told what players buy.
class IAnalyticsService {
public:
    virtual ~IAnalyticsService() = default;

    virtual void Initialize() = 0;
    virtual void SendPurchaseEvent(const AnalyticsPurchaseEvent& event) = 0;
};

}  // namespace framework
