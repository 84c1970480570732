#pragma once

#include <memory>

#include "framework/core/WeakTarget.h"
#include "framework/services/analytics/IAppTracking.h"

namespace framework {

class ILogger;

/// Lets the game go on at once. Where the system asks the player itself, what they answer counts from then
/// on.
class AppTracking final : public IAppTracking, public WeakTarget {
public:
    explicit AppTracking(std::unique_ptr<ILogger> logger);
    ~AppTracking() override;

    void RequestTracking(std::function<void(AuthorizationStatus)> onFinish) override;
    AuthorizationStatus Status() const override { return _status; }

private:
    void ListenToPrompt();
    void OnAnswered(const std::string& status);
    void SetStatus(AuthorizationStatus status);

    const std::unique_ptr<ILogger> _logger;
    AuthorizationStatus _status = AuthorizationStatus::NotDetermined;
};

namespace AppTrackingFactory {

/// Registers an `IAppTracking` where there are services.
void Create();

}  // namespace AppTrackingFactory
}  // namespace framework
