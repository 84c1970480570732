/*
 * Declares which settings for error reports can be read from data; a field that isn't listed here
 * keeps its default from the header.
 */
#include "framework/services/errors/ErrorLoggerSettings.h"

#include "engine/data/Descriptor.h"

namespace framework {

void ClearRegex::Describe(engine::Descriptor<ClearRegex>& d) {
    // Only the pattern is required. A rule with nothing else deletes what it matches, as the
    // replacement is empty, and is applied once.
    d.RequiredFields<&ClearRegex::pattern>();
    d.Fields<&ClearRegex::replacement, &ClearRegex::executeMultipleTimes, &ClearRegex::info>();
}

void SentrySettings::Describe(engine::Descriptor<SentrySettings>& d) {
    d.Fields<&SentrySettings::dsn, &SentrySettings::captureInEditor>();
}

void ErrorLoggerSettings::Describe(engine::Descriptor<ErrorLoggerSettings>& d) {
    using Settings = ErrorLoggerSettings;
    d.Fields<&Settings::errorLogMaxSizeBytes, &Settings::logSameErrorsInSingleSession,
             &Settings::ignoredErrors, &Settings::messagesWithAssetBundles, &Settings::clearRegexes,
             &Settings::errorsToHideCallStack, &Settings::sendErrorIntervalSeconds, &Settings::useAnrDetector,
             &Settings::anrDetectedTimeMS, &Settings::storeWholeZippedLog, &Settings::useSentry,
             &Settings::sentry>();
}

}  // namespace framework
