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

/// Attribution: which advertisement brought the player, and what they have spent since.
class AppsFlyerService final : public ICustomService, public IAnalyticsService {
public:
    /// Also registers it with `Analytics`, which has to be there.
    static void Create(ServiceLocator& services);
    explicit AppsFlyerService(ServiceLocator& services) : _services(services) {}

    void Initialize() override;
    void SendPurchaseEvent(const AnalyticsPurchaseEvent& event) override;
    /// Without a receiver links that open the app are only logged.
    void SetReceivers(AppsFlyerListener::DeepLinkReceiver onDeepLinkReceived);
    /// To be called at each login. Only the first delegate is used.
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
