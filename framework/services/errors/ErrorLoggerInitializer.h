#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "framework/core/LockedObject.h"
#include "framework/services/errors/ErrorLoggerSettings.h"

namespace framework {

struct ErrorInfo;
class LogsReader;
class ServiceLocator;
class VerificationUtils;

/// Starts the error reporting, which then runs until the app quits. A game derives its own initializer, which
/// provides the player's data and the address for reports.
class ErrorLoggerInitializer : public engine::Component {
public:
    static void Describe(engine::Descriptor<ErrorLoggerInitializer>& d);

    /// Whether reports are sent to the game's server. The crash-reporting service ignores this switch. Before
    /// `Start` it is off and can't be changed.
    bool SendErrors() const;
    void SetSendErrors(bool isSending);

protected:
    virtual std::string GetPlayerId() const = 0;
    /// Empty if the player has no login token yet.
    virtual std::string GetPlayerToken() const = 0;
    /// Empty if there is no server that accepts reports.
    virtual std::string GetBackendUri() const = 0;
    virtual void SendError(const ErrorInfo& errorInfo, std::function<void(bool)> onFinish);

    void Start() override { Create(); }
    /// Stores the result of `GetPlayerId` for the reports, which are written on other threads.
    void RememberPlayerId();

private:
    using SharedText = LockedObject<std::string>;

    void Create();
    void CreateErrorLogger(ServiceLocator& services, std::unique_ptr<VerificationUtils> verificationUtils,
                           const LogsReader& logsReader);
    void CreateSentry(ServiceLocator& services, std::unique_ptr<VerificationUtils> verificationUtils,
                      const LogsReader& logsReader);
    std::function<std::string()> PlayerIdProvider() const;

    std::shared_ptr<ErrorLoggerSettings> _settings;
    const std::shared_ptr<SharedText> _playerId = std::make_shared<SharedText>();
};

}  // namespace framework
