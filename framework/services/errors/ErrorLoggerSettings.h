#pragma once

#include <string>
#include <vector>

namespace engine {
template <class T>
class Descriptor;
}

namespace framework {

/// A rule that takes out of messages what differs between occurrences of the same error.
struct ClearRegex {
    static void Describe(engine::Descriptor<ClearRegex>& d);

    std::string pattern;
    std::string replacement;
    /// At most so often, as long as it changes something. Below 2 it is applied once.
    int executeMultipleTimes = 0;
    /// Only for developers.
    std::string info;
};

struct SentrySettings {
    static void Describe(engine::Descriptor<SentrySettings>& d);

    /// Where reports go, with the project's key. Without it none leaves the device.
    std::string dsn;
    bool captureInEditor = false;
};

/// What is reported, and how: `settings/errors`.
struct ErrorLoggerSettings {
    static void Describe(engine::Descriptor<ErrorLoggerSettings>& d);

    /// In characters, of the end of the log that goes with a report.
    int errorLogMaxSizeBytes = 16384;
    bool logSameErrorsInSingleSession = true;
    /// What contains one of these is known to be harmless.
    std::vector<std::string> ignoredErrors{
        "Max Tweens reached: capacity has automatically been increased",
        "Internal: JobTempAlloc has allocations that are more than 4 frames old",
        "The tile size will be increased. To remove the limit on the number of tiles, convert the Sprite to "
        "an Advanced texture",
        "AsyncUploadManager: Failed to close file archive:/CAB",
        "Network is unreachable",
        "Host not found",
        "Could not resolve host",
        "Firebase initialization fails: Unavailable",
    };
    /// What contains one of these is the same error whatever bundle it names.
    std::vector<std::string> messagesWithAssetBundles{"no such object in bundle",
                                                      "No such file or directory"};
    std::vector<ClearRegex> clearRegexes;
    std::vector<std::string> errorsToHideCallStack{
        "std::system_error: Resource temporarily unavailable",
        "std::bad_alloc: std::bad_alloc",
    };
    int sendErrorIntervalSeconds = 2;
    bool useAnrDetector = true;
    int anrDetectedTimeMS = 5000;
    /// Only where the developer tools are on.
    bool storeWholeZippedLog = true;
    /// Reports through the crash-reporting service instead of the game's server.
    bool useSentry = false;
    SentrySettings sentry;
};

}  // namespace framework
