#pragma once

#include <memory>
#include <vector>

#include "framework/core/ICustomService.h"
#include "framework/services/analytics/IAnalyticsService.h"

namespace framework {

class ILogger;
class ServiceLocator;

/// Tells everybody who is registered here what players buy.
class Analytics final : public ICustomService, public IAnalyticsService {
public:
    static void Create(ServiceLocator& services);
    explicit Analytics(std::unique_ptr<ILogger> logger);
    ~Analytics() override;

    /// Who comes after the initialisation is initialised at once.
    void RegisterService(std::shared_ptr<IAnalyticsService> service);

    /// All of them, in the order in which they came; once.
    void Initialize() override;
    /// Also before the initialisation.
    void SendPurchaseEvent(const AnalyticsPurchaseEvent& event) override;

private:
    const std::unique_ptr<ILogger> _logger;
    std::vector<std::shared_ptr<IAnalyticsService>> _registeredServices;
    bool _initialized = false;
};

}  // namespace framework
