#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/core/ICustomService.h"

namespace platform {
enum class PushStatus;
}

namespace framework {

class ILogger;
class ServiceLocator;

/// The way to the device's push messaging. All of it, also what it calls, is for the main thread. Where the
/// device has no push messaging nothing is ever called.
class FirebaseCore final : public ICustomService, public std::enable_shared_from_this<FirebaseCore> {
public:
    using TextHandler = std::function<void(const std::string& text)>;

    static void Create(ServiceLocator& services);
    explicit FirebaseCore(std::unique_ptr<ILogger> logger);
    ~FirebaseCore() override;

    /// Looks whether the device has all that is needed. After a failure it can be called again.
    void Initialize();
    bool IsInitialized() const { return _isInitialized; }
    /// At once, or when an initialisation has succeeded.
    void ExecuteWhenInitialized(std::function<void()> action);

    /// Asks for a token, which comes later and may change.
    void EnableTokenRegistration();
    void SetOnTokenReceived(TextHandler handler);
    /// Also tells the links that came while nobody listened.
    void SetOnDynamicLinkReceived(TextHandler handler);

private:
    void OnDependenciesChecked(platform::PushStatus status);

    const std::unique_ptr<ILogger> _logger;
    std::vector<std::function<void()>> _executeOnInitialize;
    bool _isInitializing = false;
    bool _isInitialized = false;
};

}  // namespace framework
