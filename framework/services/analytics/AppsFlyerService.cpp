/*
 * Starts attribution, routes what it reports and sends purchases to it. `Create` registers the
 * service with `Analytics`, which initialises it and forwards purchases. `Initialize` creates the
 * listener, which must exist before receivers can be set. The platform's attribution is looked up
 * at each use; while there is none, purchases are dropped without a message.
 */
#include "framework/services/analytics/AppsFlyerService.h"

#include "engine/core/Engine.h"
#include "engine/data/Resources.h"
#include "framework/core/DoNotDestroyOnLoad.h"
#include "framework/core/Format.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/analytics/Analytics.h"
#include "framework/services/analytics/AnalyticsPurchaseEvent.h"
#include "framework/services/analytics/AppsFlyerSettings.h"

namespace framework {
namespace {

platform::IAttribution* FindAttribution() {
    return engine::Engine::Current().Find<platform::IAttribution>();
}

}  // namespace

void AppsFlyerService::Create(ServiceLocator& services) {
    const auto service = std::make_shared<AppsFlyerService>(services);
    // If `Analytics` is already initialised, this runs `Initialize` at once, before the service is
    // added to `services`.
    if (auto* const analytics = services.TryGetService<Analytics>()) analytics->RegisterService(service);
    services.AddService<AppsFlyerService>(service);
}

void AppsFlyerService::Initialize() {
    // The listener also marks that this has run; a second run would create another node and start
    // attribution again.
    if (_listener) return;
    engine::Node& node = engine::Engine::Current().GetScene().Create("AppsFlyerListener");
    node.Add<DoNotDestroyOnLoad>();
    _listener = &node.Add<AppsFlyerListener>();
    // Comes before the start, so that the deep link objects already receive data when the first
    // report arrives.
    SetReceivers(nullptr);
    StartAttribution();
}

void AppsFlyerService::SendPurchaseEvent(const AnalyticsPurchaseEvent& event) {
    if (auto* const attribution = FindAttribution())
        attribution->SendEvent(
            "af_purchase",
            {{"af_currency", event.currency}, {"af_revenue", ToText(event.amount)}, {"af_quantity", "1"}});
}

void AppsFlyerService::SetReceivers(AppsFlyerListener::DeepLinkReceiver onDeepLinkReceived) {
    if (!_listener) return _services.Logger().Warning("appsflyer listener is null, cannot set receivers");
    // Capturing `this` is safe: the service exists until the app quits, and the listener receives nothing
    // afterwards.
    _listener->SetReceivers([this](const std::string& data) { deferredDeepLink.SetData(data); },
                            [this](const std::string& data) { directDeepLink.SetData(data); },
                            std::move(onDeepLinkReceived));
}

void AppsFlyerService::SendAccountData(SendAppsFlyerData sendDelegate) {
    // The running routine notices this at its next check, so a second one isn't needed.
    if (_dataSender) return _dataSender->SendAgain();
    // Kept as a member because the routine uses the sender's fields after each wait.
    _dataSender = std::make_unique<AppsFlyerDataSender>(std::move(sendDelegate));
    if (auto* const runner = _services.TryGetService<ICoroutineRunner>()) runner->Run(_dataSender->Run());
}

void AppsFlyerService::StartAttribution() {
    Logger& logger = _services.Logger();
    auto* const resources = engine::Engine::Current().Find<engine::Resources>();
    const auto settings =
        resources ? resources->TryLoad<AppsFlyerSettings>(AppsFlyerSettings::PATH) : nullptr;
    if (!settings) return logger.Error("missing AppsFlyer settings");
    // A build without a key is a normal case and only noted, whereas a key without an app id is an
    // error in the settings.
    if (settings->key.empty()) return logger.Info("not starting attribution, this build has no key");
    if (settings->AppId().empty()) return logger.Error("AppsFlyer appId is missing");
    // `_listener` is set here, as `Initialize` creates it before calling this method.
    if (auto* const attribution = FindAttribution())
        attribution->Start(settings->key, settings->AppId(), _listener->Handlers());
}

}  // namespace framework
