#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// An error or warning, as it is sent to the crash-reporting service.
struct CrashEvent {
    enum class Level { Debug, Info, Warning, Error, Fatal };

    std::optional<Level> level;
    std::string message;
    /// The type of the exception. Only set for errors that the reporter has detected itself.
    std::string exceptionType;
    /// Events with the same fingerprint are treated as the same error.
    std::string fingerprint;
    std::string userId;
    std::string release;
    std::string environment;
    std::string serverName;
    std::map<std::string, std::string> tags;
    /// Like `tags`, but for longer strings.
    std::map<std::string, std::string> extra;
};

struct CrashReporterOptions {
    /// The URL to which events are posted. If it is empty, they stay on the device.
    std::string address;
    /// The folder in which events are stored until they have been sent.
    std::filesystem::path folder;
    /// Called for every event, on the reporter's thread. May change the event, or return false to drop it.
    std::function<bool(CrashEvent& event)> beforeSend;
    /// The contents of files by file name. They are sent with each event of this run.
    std::map<std::string, std::string> attachments;
};

/// Reports errors to the developers, and how many runs end in a crash. Besides the events passed to
/// `Capture`, it reports the errors and exceptions in the engine's log. Available through `Engine::Find`.
class ICrashReporter {
public:
    /// The exception type of errors that appear in the engine's log without an exception.
    static constexpr std::string_view LOGGED_ERROR = "LoggedError";

    virtual ~ICrashReporter() = default;

    /// Call this once in each run.
    virtual void Start(CrashReporterOptions options) = 0;
    /// Can be called on any thread. Events captured before `Start` or after `Close` are dropped.
    virtual void Capture(CrashEvent event) = 0;
    /// Ends the run and marks it as free of crashes. Waits until all captured events have been saved. The
    /// game calls this only when it quits. On phones, implementations must also count a run as free of
    /// crashes if the system ends the game while it is paused.
    virtual void Close() = 0;
};

}  // namespace platform
