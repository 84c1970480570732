#pragma once

#include "framework/services/analytics/IAnalyticsService.h"

namespace framework {

class ServiceLocator;

/// Counts what is sold in the game.
class GameAnalyticsService final : public IAnalyticsService {
public:
    /// Registers it with `Analytics`, which has to be there.
    static void Create(const ServiceLocator& services);

    void Initialize() override;
    void SendPurchaseEvent(const AnalyticsPurchaseEvent& event) override;
};

}  // namespace framework
