#pragma once

#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "framework/core/ILogger.h"
#include "framework/core/TextPattern.h"
#include "framework/services/errors/ErrorLoggerSettings.h"

namespace framework {

/// Decides which errors are reported, and recognises those that differ from an earlier one only in times and
/// numbers. Can be used on any thread.
class VerificationUtils {
public:
    struct ClearRule {
        TextPattern pattern;
        std::string replacement;
        int times;
    };
    struct Verified {
        std::string message;
        /// Identifies the error. Empty if the cleaned message is empty.
        std::string crc;
    };

    VerificationUtils(ILogger& logger, const ErrorLoggerSettings& settings);

    bool IsErrorNeglected(std::string_view message) const;
    /// Returns nothing if the error shouldn't be reported. By default, this includes errors that have already
    /// been accepted in this run.
    std::optional<Verified> Verify(std::string_view message);

    /// Removes the numbers and priorities that the log adds to a message, and applies `rules` to it.
    static std::string ClearMessage(std::string_view message, std::span<const ClearRule> rules);
    std::string CalculateCrc(std::string_view message) const;

private:
    ILogger& _logger;
    const std::vector<std::string> _ignoredErrors;
    const std::vector<std::string> _messagesWithAssetBundles;
    std::vector<ClearRule> _clearRules;
    const bool _logSameErrorsInSingleSession;
    std::mutex _sync;
    std::unordered_set<std::string> _accepted;
};

}  // namespace framework
