/*
 * Registers a tracking permission service that reports `Authorized` without asking the player
 * anything.
 */
#include "client/services/AppTrackingFactory.h"

#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "framework/services/analytics/IAppTracking.h"

namespace client {
namespace {

/// Of platforms that leave the question to their own settings.
class AppTrackingWithoutPrompt final : public framework::IAppTracking {
public:
    void RequestTracking(std::function<void(framework::AuthorizationStatus)> onFinish) override {
        // Calls back before this method returns, so a caller must have everything that its
        // callback uses ready before it makes the request.
        onFinish(Status());
    }
    framework::AuthorizationStatus Status() const override {
        return framework::AuthorizationStatus::Authorized;
    }
};

}  // namespace

void AppTrackingFactory::Create() {
    framework::Services::Core()->AddService<framework::IAppTracking>(
        std::make_shared<AppTrackingWithoutPrompt>());
}

}  // namespace client
