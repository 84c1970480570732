/*
 * Turns each log call into one or more formatted lines and hands every line to the log file, the
 * `LogAdded` handlers and, for calls through `ILogger`, the viewer. Those calls go through
 * `Print`, while messages from the engine's console enter at `PrintMessage` and go straight to
 * `Write`, which skips the viewer. Both entrances drop text with the loop guard prefix, so what
 * the viewer prints to the console isn't logged again.
 */
#include "framework/core/Logger.h"

#include "engine/core/Log.h"
#include "framework/core/Culture.h"
#include "framework/core/Format.h"
#include "framework/core/KnownSecrets.h"
#include "framework/core/LoggerWrapper.h"

namespace framework {
namespace {

// Info has no name. `FormatMessage` takes the empty result as the sign to leave out the level.
std::string_view GetName(Priority priority) {
    switch (priority) {
        case Priority::Warning:
            return "WARNING";
        case Priority::Error:
            return "ERROR";
        case Priority::Exception:
            return "EXCEPTION";
        default:
            return {};
    }
}

}  // namespace

Logger::Logger(const IUnixTimeProvider& unixTimeProvider, const ITimestampGenerator& timestampGenerator,
               const IFrameCountProvider& frameCountProvider, IFileStorage& fileStorage,
               ILogViewer& logViewer)
    : _unixTimeProvider(unixTimeProvider),
      _timestampGenerator(timestampGenerator),
      _frameCountProvider(frameCountProvider),
      _logViewer(logViewer),
      _files(fileStorage, unixTimeProvider, *this) {
    // The first line of each log. All members are ready by now, and no handler can have subscribed
    // to `LogAdded` yet.
    const DateTime now = TimeUtils::TimestampToDateTime(unixTimeProvider.GetUnixTimeSeconds());
    const Culture& culture = Culture::Current();
    Info(SafeFormat("LOG {0} {1}", culture.Format(now, "d"), culture.Format(now, "T")));
}

void Logger::Info(std::string_view text, const engine::Object* context) {
    if (text.starts_with(LOOP_GUARD_PREFIX)) return;
    // This nested call passes no context, so it goes only one level deep.
    if (context) Info("Context: " + context->Path());
    Print(Priority::Info, text, context);
}

void Logger::Warning(std::string_view text, const engine::Object* context,
                     const std::vector<std::string>& additionalInfo) {
    PrintWithDetails(Priority::Warning, text, context, additionalInfo, engine::CallStack::Capture());
}

void Logger::Error(std::string_view text, const engine::Object* context,
                   const std::vector<std::string>& additionalInfo) {
    PrintWithDetails(Priority::Error, text, context, additionalInfo, engine::CallStack::Capture());
}

void Logger::Exception(const std::exception_ptr& e, const engine::Object* context,
                       const std::vector<std::string>& additionalInfo) {
    // A null exception is still logged, with an empty message. The stack is looked up from the
    // exception instead of being captured here.
    PrintWithDetails(Priority::Exception, e ? engine::log::Describe(e) : "", context, additionalInfo,
                     engine::log::FindStack(e));
}

std::unique_ptr<ILogger> Logger::GetWrapper(std::string_view name) {
    return std::make_unique<LoggerWrapper>(*this, name);
}

void Logger::PrintMessage(Priority priority, std::string_view message, std::string_view context,
                          const engine::CallStack& stack) {
    if (message.starts_with(LOOP_GUARD_PREFIX)) return;
    // Calls `Write` instead of `Print`, or the viewer would send a console message back to the
    // console.
    if (!context.empty()) Write(Priority::Info, "Context: " + std::string(context), {});
    Write(priority, message, stack);
}

void Logger::PrintWithDetails(Priority priority, std::string_view text, const engine::Object* context,
                              const std::vector<std::string>& additionalInfo,
                              const engine::CallStack& stack) {
    if (text.starts_with(LOOP_GUARD_PREFIX)) return;
    if (context) Info("Context: " + context->Path());
    for (const std::string& line : additionalInfo) Info(SafeFormat("{0} INFO: {1}", GetName(priority), line));
    // The call stack belongs to this separate Info line. The message itself comes last and has an
    // empty stack.
    Print(Priority::Info, "Stacktrace:", nullptr, stack);
    Print(priority, text, context);
}

void Logger::Print(Priority priority, std::string_view message, const engine::Object* context,
                   const engine::CallStack& stack) {
    // `Write` runs as an argument, so the line is queued for the file and the handlers have
    // finished before the viewer gets it.
    _logViewer.Print(_isVerboseMode, Write(priority, message, stack), context);
}

std::shared_ptr<const LogData> Logger::Write(Priority priority, std::string_view message,
                                             const engine::CallStack& stack) {
    // The file queue and the viewer share this one immutable object, which lives until the last of
    // them lets go of it.
    auto line = std::make_shared<const LogData>(priority, FormatMessage(priority, message), stack);
    // Queued before the handlers run, so that lines they log themselves come after this one.
    _files.Write(line);
    RaiseLogAdded(*line);
    return line;
}

std::string Logger::FormatMessage(Priority priority, std::string_view message) const {
    const std::string_view name = GetName(priority);
    // Masks the finished line, so the file, the handlers and the viewer all get the masked text.
    // Without a name, the format skips argument 3: "[12.5] [1700000000] [734] text".
    return KnownSecrets::Mask(
        SafeFormat(name.empty() ? "[{0:G15}] [{1}] [{2}] {4}" : "[{0:G15}] [{1}] [{2}] [{3}] {4}",
                   _timestampGenerator.GetSecondsFromStartup(), _unixTimeProvider.GetUnixTimeSeconds(),
                   _frameCountProvider.GetFrameCount(), name, message));
}

void Logger::RaiseLogAdded(const LogData& line) const {
    // If a handler logs something itself, such as a failure, that must not call the handlers again.
    thread_local bool isRaising = false;
    // The flag exists once per thread, so lines from other threads still reach the handlers. A
    // nested line is in the file queue already and only skips the handlers.
    if (isRaising) return;
    isRaising = true;
    _logAdded.RaiseToAll(
        line, [](const std::exception_ptr& failure) { engine::log::Exception(failure, "LogAdded handler"); });
    isRaising = false;
}

}  // namespace framework
