#include "client/services/AppTrackingFactory.h"

#include "client/services/IAppTracking.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace client {
namespace {

/// Of platforms that leave the question to their own settings.
class AppTrackingWithoutPrompt final : public IAppTracking {
public:
    void RequestTracking(std::function<void(AuthorizationStatus)> onFinish) override { onFinish(Status()); }
    AuthorizationStatus Status() const override { return AuthorizationStatus::Authorized; }
};

}  // namespace

void AppTrackingFactory::Create() {
    framework::Services::Core()->AddService<IAppTracking>(std::make_shared<AppTrackingWithoutPrompt>());
}

}  // namespace client
