/*
 * Keeps a list of analytics services, initialises each of them and hands every purchase to all of
 * them. Services can be registered at any time: `_initialized` decides whether `RegisterService`
 * initialises a new one itself or leaves it to `Initialize`.
 */
#include "framework/services/analytics/Analytics.h"

#include "engine/data/TypeInfo.h"
#include "framework/core/ServiceLocator.h"

namespace framework {

void Analytics::Create(ServiceLocator& services) {
    services.AddService<Analytics>(std::make_shared<Analytics>(services.Logger().GetWrapper("ANALYTICS")));
}

Analytics::Analytics(std::unique_ptr<ILogger> logger) : _logger(std::move(logger)) {}

Analytics::~Analytics() = default;

void Analytics::RegisterService(std::shared_ptr<IAnalyticsService> service) {
    if (!service) return _logger->Warning("cannot register null service");
    // Applied to the object, `typeid` gives the class of the service rather than the interface.
    const IAnalyticsService& added = *service;
    _logger->Info("registering service: " + engine::ShortName(typeid(added)));
    _registeredServices.push_back(service);
    if (_initialized) service->Initialize();
}

void Analytics::Initialize() {
    if (_initialized) return _logger->Warning("already initialized, skipping");
    // Must come before the loop: `count` is fixed there, so a service registered meanwhile relies
    // on `RegisterService` seeing this flag.
    _initialized = true;
    // Loop by index: `Initialize` of a service may register another one, which is then initialised in
    // `RegisterService`.
    for (std::size_t i = 0, count = _registeredServices.size(); i < count; ++i)
        std::shared_ptr(_registeredServices[i])->Initialize();
}

void Analytics::SendPurchaseEvent(const AnalyticsPurchaseEvent& event) {
    for (const auto& service : _registeredServices) service->SendPurchaseEvent(event);
}

}  // namespace framework
