#pragma once

#include <memory>
#include <vector>

#include "framework/core/ICustomService.h"
#include "framework/services/analytics/IAnalyticsService.h"

namespace framework {

class ILogger;
class ServiceLocator;

/// Forwards the player's purchases to all registered analytics services.
class Analytics final : public ICustomService, public IAnalyticsService {
public:
    static void Create(ServiceLocator& services);
    explicit Analytics(std::unique_ptr<ILogger> logger);
    ~Analytics() override;

    /// Registers a service, and initialises it at once if `Initialize` has already been called.
    void RegisterService(std::shared_ptr<IAnalyticsService> service);

    /// Initialises all services in the order of their registration. Further calls do nothing.
    void Initialize() override;
    /// Works even before `Initialize`.
    void SendPurchaseEvent(const AnalyticsPurchaseEvent& event) override;

private:
    const std::unique_ptr<ILogger> _logger;
    std::vector<std::shared_ptr<IAnalyticsService>> _registeredServices;
    bool _initialized = false;
};

}  // namespace framework
