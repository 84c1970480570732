#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "framework/core/ILogger.h"
#include "framework/services/errors/ErrorInfo.h"
#include "framework/services/errors/IErrorsSendSwitcher.h"

namespace framework {

class IDispatcher;
class IFileStorage;
class IThreadRun;
class ServiceLocator;

/// Has to call `onFinish` on the main thread, with whether the error has arrived.
using ErrorLoggerSendDelegate =
    std::function<void(const ErrorInfo& errorInfo, std::function<void(bool)> onFinish)>;

/// Sends the records that wait on the device, one after the other, and removes those that have arrived. The
/// others are tried again, for as long as it takes.
class ErrorSender final : public IErrorsSendSwitcher, public std::enable_shared_from_this<ErrorSender> {
public:
    ErrorSender(ServiceLocator& services, int errorLogCheckDelaySeconds, ErrorLoggerSendDelegate send);
    void Start();

    bool SendErrors() const override { return _sendErrors; }
    /// While it is off, records are only logged and removed.
    void SetSendErrors(bool isSending) override { _sendErrors = isSending; }
    bool IsSending() const { return _isSending; }

private:
    void Run(IDispatcher& dispatcher, IThreadRun& run);
    std::optional<ErrorInfo> TryGetLogData();
    /// Empty when nothing waits.
    std::string ChooseFile() const;
    void Send(const ErrorInfo& record);
    void Skip(ErrorInfo record);
    void Finish(bool isDone);

    ServiceLocator& _services;
    IFileStorage& _fileStorage;
    const std::unique_ptr<ILogger> _logger;
    const int _checkDelay;
    const ErrorLoggerSendDelegate _send;
    std::atomic<bool> _sendErrors;
    /// While it is set the record belongs to the main thread, and else to the sending one.
    std::atomic<bool> _isSending{false};
    std::string _sendingFilePath;
};

}  // namespace framework
