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

/// Tells errors apart: which are worth a report, and which are the same as an earlier one although times and
/// numbers differ. For any thread.
class VerificationUtils {
public:
    struct ClearRule {
        TextPattern pattern;
        std::string replacement;
        int times;
    };
    struct Verified {
        std::string message;
        /// Empty when nothing is left of the message.
        std::string crc;
    };

    VerificationUtils(ILogger& logger, const ErrorLoggerSettings& settings);

    bool IsErrorNeglected(std::string_view message) const;
    /// Nothing when the error shall not be reported, or was already.
    std::optional<Verified> Verify(std::string_view message);

    /// Without what the log puts in front, and what the rules take out.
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
