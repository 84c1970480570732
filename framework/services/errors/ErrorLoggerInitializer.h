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

/// Starts the reporting of errors, which then lasts for the whole run. A game derives its own and says who
/// plays and where reports go.
class ErrorLoggerInitializer : public engine::Component {
public:
    static void Describe(engine::Descriptor<ErrorLoggerInitializer>& d);

    /// Off, and can't be turned on, before the start.
    bool SendErrors() const;
    void SetSendErrors(bool isSending);

protected:
    virtual std::string GetPlayerId() const = 0;
    /// Empty when nobody is logged in.
    virtual std::string GetPlayerToken() const = 0;
    /// Empty where no server takes reports.
    virtual std::string GetBackendUri() const = 0;
    virtual void SendError(const ErrorInfo& errorInfo, std::function<void(bool)> onFinish);

    void Start() override { Create(); }
    /// Reports are written on other threads, which know only the last answer of `GetPlayerId`.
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
