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

/// Gives access to the device's push messaging. Use it only on the main thread, where its callbacks run, too.
/// If the device has no push messaging, they are never called.
class FirebaseCore final : public ICustomService, public std::enable_shared_from_this<FirebaseCore> {
public:
    using TextHandler = std::function<void(const std::string& text)>;

    static void Create(ServiceLocator& services);
    explicit FirebaseCore(std::unique_ptr<ILogger> logger);
    ~FirebaseCore() override;

    /// Checks whether the device has everything that push messaging needs. Can be called again after a
    /// failure.
    void Initialize();
    bool IsInitialized() const { return _isInitialized; }
    /// Runs `action` at once if push messaging is initialised, otherwise as soon as it is.
    void ExecuteWhenInitialized(std::function<void()> action);

    /// Requests a token. It arrives later, and may change at any time.
    void EnableTokenRegistration();
    void SetOnTokenReceived(TextHandler handler);
    /// Sets the handler for links that open the game. The first handler also receives the links that arrived
    /// before it was set.
    void SetOnDynamicLinkReceived(TextHandler handler);

private:
    void OnDependenciesChecked(platform::PushStatus status);

    const std::unique_ptr<ILogger> _logger;
    std::vector<std::function<void()>> _executeOnInitialize;
    bool _isInitializing = false;
    bool _isInitialized = false;
};

}  // namespace framework
