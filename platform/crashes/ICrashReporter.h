#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// What a crash-reporting service learns of one error.
struct CrashEvent {
    enum class Level { Debug, Info, Warning, Error, Fatal };

    std::optional<Level> level;
    std::string message;
    /// Of what the reporter has noticed by itself.
    std::string exceptionType;
    /// Events with the same one are the same error.
    std::string fingerprint;
    std::string userId;
    std::string release;
    std::string environment;
    std::string serverName;
    std::map<std::string, std::string> tags;
    /// Longer texts.
    std::map<std::string, std::string> extra;
};

struct CrashReporterOptions {
    /// Where events are posted. Without one they stay on the device.
    std::string address;
    /// Where they wait until they have arrived.
    std::filesystem::path folder;
    /// May change an event, or drop it with false. Called on the reporter's thread, for every event.
    std::function<bool(CrashEvent& event)> beforeSend;
    /// Files by their names, which go along with each event of this run.
    std::map<std::string, std::string> attachments;
};

/// Tells the developers of errors, and how many runs end in a crash. Besides what it is given it notices by
/// itself what the engine reports. Found through the engine.
class ICrashReporter {
public:
    /// The exception type of errors that the engine has only logged.
    static constexpr std::string_view LOGGED_ERROR = "LoggedError";

    virtual ~ICrashReporter() = default;

    /// Once in each run.
    virtual void Start(CrashReporterOptions options) = 0;
    /// On any thread. Dropped before the start.
    virtual void Capture(CrashEvent event) = 0;
    /// Ends the run, which counts as a good one. Returns when everything captured is kept. Comes only when
    /// the game quits: a run that the system ends while the game sleeps is a good one, too.
    virtual void Close() = 0;
};

}  // namespace platform
