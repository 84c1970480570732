#pragma once

#include <atomic>

#include "framework/core/IFrameCountProvider.h"
#include "framework/core/ILogPrinter.h"
#include "framework/core/ILogViewer.h"
#include "framework/core/ITimestampGenerator.h"
#include "framework/core/LogIo.h"
#include "framework/core/WeakEvent.h"

namespace framework {

/// The root logger. Each entry becomes a line such as
///
///     [12.5] [1700000000] [734] [WARNING] [EVENTS_HUB] neglecting null event
///
/// with the seconds since the start, the Unix time and the number of the frame. It is written to this run's
/// file, passed to `LogAdded` and, unless it comes from the engine's console, shown by the viewer. Warnings
/// and errors logged through `ILogger` are preceded by lines with the context and the call stack.
class Logger final : public ILogger, public ILogPrinter {
public:
    /// The prefix of each line that the viewer writes to the engine's console. The console sends all its
    /// messages back to this log, which ignores those with the prefix.
    static constexpr std::string_view LOOP_GUARD_PREFIX = "\U0001FB00\U0001FB00";

    Logger(const IUnixTimeProvider& unixTimeProvider, const ITimestampGenerator& timestampGenerator,
           const IFrameCountProvider& frameCountProvider, IFileStorage& fileStorage, ILogViewer& logViewer);

    using ILogger::Error;
    using ILogger::Exception;
    using ILogger::Warning;
    void Info(std::string_view text, const engine::Object* context = nullptr) override;
    void Warning(std::string_view text, const engine::Object* context,
                 const std::vector<std::string>& additionalInfo = {}) override;
    void Error(std::string_view text, const engine::Object* context,
               const std::vector<std::string>& additionalInfo = {}) override;
    void Exception(const std::exception_ptr& e, const engine::Object* context,
                   const std::vector<std::string>& additionalInfo = {}) override;
    std::unique_ptr<ILogger> GetWrapper(std::string_view name) override;
    void PrintMessage(Priority priority, std::string_view message, std::string_view context,
                      const engine::CallStack& stack) override;

    /// Sets whether the viewer shows more than warnings and errors. On until this is called.
    void SetVerboseMode(bool isOn) { _isVerboseMode = isOn; }

    /// Raised for each line, on the thread that logs it. Lines that a handler logs don't raise it again.
    WeakEvent<LogData>& LogAdded() { return _logAdded; }
    LogIo& Files() { return _files; }

private:
    void PrintWithDetails(Priority priority, std::string_view text, const engine::Object* context,
                          const std::vector<std::string>& additionalInfo, const engine::CallStack& stack);
    void Print(Priority priority, std::string_view message, const engine::Object* context,
               const engine::CallStack& stack = {});
    /// Writes the line to the log file and raises `LogAdded`, but doesn't show it in the viewer.
    std::shared_ptr<const LogData> Write(Priority priority, std::string_view message,
                                         const engine::CallStack& stack);
    std::string FormatMessage(Priority priority, std::string_view message) const;
    void RaiseLogAdded(const LogData& line) const;

    const IUnixTimeProvider& _unixTimeProvider;
    const ITimestampGenerator& _timestampGenerator;
    const IFrameCountProvider& _frameCountProvider;
    ILogViewer& _logViewer;
    std::atomic<bool> _isVerboseMode{true};
    WeakEvent<LogData> _logAdded;
    /// The last member, so that it is destroyed first: its thread uses the logger too.
    LogIo _files;
};

}  // namespace framework
