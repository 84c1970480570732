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

/// Sends a record. Must call `onFinish` on the main thread, with whether the record has arrived.
using ErrorLoggerSendDelegate =
    std::function<void(const ErrorInfo& errorInfo, std::function<void(bool)> onFinish)>;

/// Sends the records that are stored on the device one by one, and deletes those that have arrived. It
/// retries the others until they arrive.
class ErrorSender final : public IErrorsSendSwitcher, public std::enable_shared_from_this<ErrorSender> {
public:
    ErrorSender(ServiceLocator& services, int errorLogCheckDelaySeconds, ErrorLoggerSendDelegate send);
    void Start();

    bool SendErrors() const override { return _sendErrors; }
    /// While this is off, records are logged and deleted instead of being sent.
    void SetSendErrors(bool isSending) override { _sendErrors = isSending; }
    bool IsSending() const { return _isSending; }

private:
    void Run(IDispatcher& dispatcher, IThreadRun& run);
    std::optional<ErrorInfo> TryGetLogData();
    /// Returns an empty string if there are no records.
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
    /// Whether a record is being sent. Meanwhile only the main thread may use `_sendingFilePath`, and at
    /// other times only the background thread.
    std::atomic<bool> _isSending{false};
    std::string _sendingFilePath;
};

}  // namespace framework
