#pragma once

#include "framework/services/analytics/IAnalyticsService.h"

namespace framework {

class ServiceLocator;

/// Reports purchases to the analytics service that counts what the game sells.
class GameAnalyticsService final : public IAnalyticsService {
public:
    /// Registers the service with `Analytics`, which must exist already.
    static void Create(const ServiceLocator& services);

    void Initialize() override;
    void SendPurchaseEvent(const AnalyticsPurchaseEvent& event) override;
};

}  // namespace framework
