#pragma once

#include <memory>

#include "engine/core/Ref.h"
#include "framework/core/ICustomService.h"
#include "framework/services/analytics/AppsFlyerDataSender.h"
#include "framework/services/analytics/AppsFlyerListener.h"
#include "framework/services/analytics/DeepLink.h"
#include "framework/services/analytics/IAnalyticsService.h"

namespace framework {

class ServiceLocator;

/// Attribution: finds out which advertisement brought the player, and reports what they buy.
class AppsFlyerService final : public ICustomService, public IAnalyticsService {
public:
    /// Also registers the service with `Analytics`, which must exist already.
    static void Create(ServiceLocator& services);
    explicit AppsFlyerService(ServiceLocator& services) : _services(services) {}

    void Initialize() override;
    void SendPurchaseEvent(const AnalyticsPurchaseEvent& event) override;
    /// Sets the receiver of deep links, which are otherwise only logged. Has no effect before `Initialize`.
    void SetReceivers(AppsFlyerListener::DeepLinkReceiver onDeepLinkReceived);
    /// Sends the attribution id to the game's server. Call this at each login; only the first `sendDelegate`
    /// is used.
    void SendAccountData(SendAppsFlyerData sendDelegate);

    DeepLink deferredDeepLink{"af_deferred_deep_link"};
    DeepLink directDeepLink{"af_direct_deep_link"};

private:
    void StartAttribution();

    ServiceLocator& _services;
    engine::Ref<AppsFlyerListener> _listener;
    std::unique_ptr<AppsFlyerDataSender> _dataSender;
};

}  // namespace framework
