#pragma once

#include <string>
#include <vector>

namespace engine {
template <class T>
class Descriptor;
}

namespace framework {

/// A rule that removes the varying parts of messages, so that all occurrences of an error get the same text.
struct ClearRegex {
    static void Describe(engine::Descriptor<ClearRegex>& d);

    std::string pattern;
    std::string replacement;
    /// The maximum number of times that the rule is applied. It stops early when nothing changes any more.
    /// Values below 2 mean once.
    int executeMultipleTimes = 0;
    /// A note for developers; the game doesn't use it.
    std::string info;
};

struct SentrySettings {
    static void Describe(engine::Descriptor<SentrySettings>& d);

    /// The address for reports, which includes the project's key. If this is empty, reports stay on the
    /// device.
    std::string dsn;
    bool captureInEditor = false;
};

/// Settings for error reports, from `settings/errors`.
struct ErrorLoggerSettings {
    static void Describe(engine::Descriptor<ErrorLoggerSettings>& d);

    /// The maximum length of the text that each report contains from the end of the log. In characters,
    /// despite the name.
    int errorLogMaxSizeBytes = 16384;
    /// Despite the name, this limits reports of the same error to one in each run. Reports for the game's
    /// server always have this limit.
    bool logSameErrorsInSingleSession = true;
    /// Errors that contain one of these strings are known to be harmless and aren't reported.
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
    /// The names of asset bundles are ignored when comparing errors that contain one of these strings.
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
    /// Attaches the whole log to reports for the game's server, but only if the developer tools are enabled.
    bool storeWholeZippedLog = true;
    /// Sends reports to the crash-reporting service instead of the game's server.
    bool useSentry = false;
    SentrySettings sentry;
};

}  // namespace framework
