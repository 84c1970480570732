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
/// with the seconds since the start, the unix time and the frame, and goes to this run's file, to `LogAdded`
/// and to the viewer. Warnings and worse come with further lines that say where and why.
class Logger final : public ILogger, public ILogPrinter {
public:
    /// Begins every line that the viewer gives to the engine's console, which tells it to all who listen
    /// there. What comes back with it is not logged again.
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

    /// Whether the viewer shows more than warnings and worse; on at first.
    void SetVerboseMode(bool isOn) { _isVerboseMode = isOn; }

    /// Tells each line on the thread that logs it. What a handler logs itself is not told.
    WeakEvent<LogData>& LogAdded() { return _logAdded; }
    LogIo& Files() { return _files; }

private:
    void PrintWithDetails(Priority priority, std::string_view text, const engine::Object* context,
                          const std::vector<std::string>& additionalInfo, const engine::CallStack& stack);
    void Print(Priority priority, std::string_view message, const engine::Object* context,
               const engine::CallStack& stack = {});
    /// To everybody but the viewer.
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
    /// Last: its thread logs too.
    LogIo _files;
};

}  // namespace framework
