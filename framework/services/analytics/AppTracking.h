#pragma once

#include <memory>

#include "framework/core/WeakTarget.h"
#include "framework/services/analytics/IAppTracking.h"

namespace framework {

class ILogger;

/// Asks for permission to track the player without making the game wait: once requested, tracking counts as
/// authorised until the system's own prompt, if there is one, reports the player's response.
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

/// Registers an `IAppTracking` service. Does nothing if the services don't exist yet.
void Create();

}  // namespace AppTrackingFactory
}  // namespace framework
