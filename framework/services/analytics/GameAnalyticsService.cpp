#include "framework/services/analytics/GameAnalyticsService.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/analytics/Analytics.h"
#include "framework/services/analytics/AnalyticsPurchaseEvent.h"
#include "platform/tracking/IGameAnalytics.h"

namespace framework {
namespace {

platform::IGameAnalytics* FindGameAnalytics() {
    return engine::Engine::Current().Find<platform::IGameAnalytics>();
}

}  // namespace

void GameAnalyticsService::Create(const ServiceLocator& services) {
    if (auto* const analytics = services.TryGetService<Analytics>())
        analytics->RegisterService(std::make_shared<GameAnalyticsService>());
}

void GameAnalyticsService::Initialize() {
    if (auto* const gameAnalytics = FindGameAnalytics()) gameAnalytics->Initialize();
}

void GameAnalyticsService::SendPurchaseEvent(const AnalyticsPurchaseEvent& event) {
    constexpr int CENTS = 100;
    if (auto* const gameAnalytics = FindGameAnalytics())
        gameAnalytics->SendBusinessEvent({.currency = event.currency,
                                          .cents = std::llround(event.amount * CENTS),
                                          .itemType = event.itemType,
                                          .itemId = event.itemId,
                                          .cartType = event.cartType,
                                          .receipt = event.receipt,
                                          .signature = event.signature});
}

}  // namespace framework
