/*
 * Filters logged errors and gives each one that passes a checksum that ignores digits. Verify
 * first drops empty and ignored messages, then cleans the text with ClearMessage and hashes it
 * with CalculateCrc, which strips further details that the returned message still contains. If
 * repeats are to be refused, the checksum is then looked up in a set that all threads share under
 * a mutex. The other members aren't changed after construction.
 */
#include "framework/services/errors/VerificationUtils.h"

#include <algorithm>
#include <array>

#include "engine/render/BundleFile.h"
#include "framework/core/Crypto.h"
#include "framework/core/StringExtensions.h"

// All warnings and errors in the log are checked here, usually on the thread that logs them, and some contain
// a whole call stack. So the time that a step takes must not grow faster than the text.

namespace framework {
namespace {

constexpr std::string_view DIGITS = "0123456789";
constexpr std::string_view BLANKS = " \t\n\v\f\r";
constexpr std::array<std::string_view, 3> PRIORITIES{"[WARNING]", "[ERROR]", "[EXCEPTION]"};

// An empty entry is found in any text, so one in `ignoredErrors` would neglect every message.
bool ContainsAny(std::string_view text, const std::vector<std::string>& entries) {
    return std::ranges::any_of(
        entries, [text](const std::string& entry) { return text.find(entry) != std::string_view::npos; });
}

std::size_t CountOf(std::string_view characters, std::string_view text) {
    // If the text holds no other character, the search returns npos, which the minimum turns into
    // the full length.
    return std::min(text.find_first_not_of(characters), text.size());
}

/// Removes a number such as "[12.5] " from the start of a line: the log writes the time and the frame like
/// this.
std::string_view WithoutLeadingNumber(std::string_view text) {
    if (!text.starts_with('[')) return text;
    std::string_view rest = text.substr(1);
    // Drops a run of the given characters from `rest` and tells whether there was one. `text`
    // itself stays untouched, so that any mismatch can return the line as it came.
    const auto skip = [&rest](std::string_view characters) {
        const std::size_t count = CountOf(characters, rest);
        rest.remove_prefix(count);
        return count > 0;
    };
    skip("-");
    // Only these digits are required; sign, separators and decimals may be missing. "[12.5] Boom"
    // becomes "Boom", but "[x] Boom" returns here unchanged.
    if (!skip(DIGITS)) return text;
    skip(".");
    skip(",");
    skip(DIGITS);
    if (!rest.starts_with(']')) return text;
    rest.remove_prefix(1);
    // Without a blank after the bracket, as in "[3]rd", nothing is removed.
    return skip(BLANKS) ? rest : text;
}

// Reads the text once and never looks back at its own result, so a priority that only forms
// through a removal stays: "[ERR[ERROR]OR]" becomes "[ERROR]".
std::string WithoutPriorities(std::string_view text) {
    std::string cleared;
    while (true) {
        const std::size_t mark = text.find('[');
        cleared += text.substr(0, mark);
        if (mark == std::string_view::npos) return cleared;
        text.remove_prefix(mark);
        const auto priority =
            std::ranges::find_if(PRIORITIES, [text](auto name) { return text.starts_with(name); });
        // A bracket that starts no priority is kept and stepped over alone, since a priority may
        // begin right after it, as in "[[ERROR]".
        if (priority == PRIORITIES.end()) cleared += '[';
        text.remove_prefix(priority == PRIORITIES.end() ? 1 : priority->size());
    }
}

std::string Apply(const VerificationUtils::ClearRule& rule, std::string text) {
    // A rule runs once even if `times` is 0 or negative. Further passes matter when a replacement
    // creates a new match, and they end as soon as one changes nothing.
    for (int time = 0; time < std::max(rule.times, 1); ++time) {
        std::string replaced = rule.pattern.Replace(text, rule.replacement);
        if (replaced == text) break;
        text = std::move(replaced);
    }
    return text;
}

// Slashes and blanks aren't included, so they end a word, and the folders in a bundle's path are
// kept.
bool IsFileNameCharacter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' ||
           c == '-' || c == '.';
}

std::string WithoutBundleNames(std::string_view text) {
    static const std::string EXTENSION = "." + std::string(engine::BUNDLE_EXTENSION);
    std::string cleared;
    while (!text.empty()) {
        const auto end = std::ranges::find_if_not(text, IsFileNameCharacter);
        std::string_view word = text.substr(0, static_cast<std::size_t>(end - text.begin()));
        text.remove_prefix(word.size());
        const std::size_t extension = word.rfind(EXTENSION);
        // A bare extension without a name before it stays as it is. Otherwise everything up to the
        // last extension in the word is replaced and the rest kept: with E for the extension,
        // "heroE-x" becomes the placeholder, E and "-x".
        if (extension != std::string_view::npos && extension > 0) {
            cleared.append("<removed>").append(EXTENSION);
            word.remove_prefix(extension + EXTENSION.size());
        }
        cleared += word;
        if (text.empty()) break;
        cleared += text.front();
        text.remove_prefix(1);
    }
    return cleared;
}

/// Removes the suffixes that compilers add to method names, such as "m__3 (...)", and the rest of their
/// lines.
std::string WithoutMethodPostfixes(std::string_view text) {
    constexpr std::string_view POSTFIX = "m__";
    std::string cleared;
    while (true) {
        const std::size_t postfix = text.find(POSTFIX);
        cleared += text.substr(0, postfix);
        if (postfix == std::string_view::npos) return cleared;
        text.remove_prefix(postfix);
        const std::size_t lineEnd = std::min(text.find('\n'), text.size());
        // The postfix is only removed if something follows it on its line, so a line that ends in
        // "m__" keeps it.
        if (lineEnd == POSTFIX.size()) cleared += POSTFIX;
        text.remove_prefix(lineEnd);
    }
}

std::vector<VerificationUtils::ClearRule> Compile(const std::vector<ClearRegex>& rules, ILogger& logger) {
    std::vector<VerificationUtils::ClearRule> compiled;
    for (const ClearRegex& rule : rules) {
        try {
            compiled.push_back({TextPattern(rule.pattern), rule.replacement, rule.executeMultipleTimes});
        } catch (const std::exception&) {
            // A pattern that can't be compiled is logged and left out, so that it doesn't cost the
            // other rules. Those keep their order, in which ClearMessage applies them.
            logger.Exception(std::current_exception());
        }
    }
    return compiled;
}

}  // namespace

VerificationUtils::VerificationUtils(ILogger& logger, const ErrorLoggerSettings& settings)
    : _logger(logger),
      _ignoredErrors(settings.ignoredErrors),
      _messagesWithAssetBundles(settings.messagesWithAssetBundles),
      _clearRules(Compile(settings.clearRegexes, logger)),
      _logSameErrorsInSingleSession(settings.logSameErrorsInSingleSession) {}

bool VerificationUtils::IsErrorNeglected(std::string_view message) const {
    if (message.empty()) {
        _logger.Info("neglecting empty error");
        return true;
    }
    if (!ContainsAny(message, _ignoredErrors)) return false;
    _logger.Info("neglecting ignored error:\n" + std::string(message));
    return true;
}

std::optional<VerificationUtils::Verified> VerificationUtils::Verify(std::string_view message) {
    if (IsErrorNeglected(message)) {
        _logger.Info("neglecting next error:\n" + std::string(message));
        return std::nullopt;
    }
    Verified verified{.message = ClearMessage(message, _clearRules), .crc = {}};
    verified.crc = CalculateCrc(verified.message);
    // Checksums are only remembered, and repeats refused, if this flag is set. Otherwise every
    // message that gets this far is returned.
    if (!_logSameErrorsInSingleSession) return verified;
    {
        // Lookup and insertion happen under one lock, so no more than one of several threads with
        // the same error gets it accepted. The lock ends before the logger is called: if that led
        // back to Verify on this thread, it would lock a mutex that isn't recursive.
        const std::lock_guard lock(_sync);
        if (_accepted.insert(verified.crc).second) return verified;
    }
    _logger.Info("neglecting error, already logged:\n" + std::string(message));
    return std::nullopt;
}

std::string VerificationUtils::ClearMessage(std::string_view message, std::span<const ClearRule> rules) {
    // The log starts each line with three numbers: the time since the start, the Unix time and the frame.
    constexpr int LEADING_NUMBERS = 3;
    for (int i = 0; i < LEADING_NUMBERS; ++i) message = WithoutLeadingNumber(message);
    std::string cleared = WithoutPriorities(message);
    // Each rule works on the result of the one before. "[ERROR] Boom" is " Boom" at this point, so
    // a pattern tied to the start must allow for the blank; trimming comes last.
    for (const ClearRule& rule : rules) cleared = Apply(rule, std::move(cleared));
    return std::string(StringExtensions::Trim(cleared));
}

std::string VerificationUtils::CalculateCrc(std::string_view message) const {
    if (message.empty()) return {};
    std::string text =
        ContainsAny(message, _messagesWithAssetBundles) ? WithoutBundleNames(message) : std::string(message);
    // Gives "Timeout after 12 s" and "Timeout after 7 s" the same checksum. It must come before
    // the postfixes are removed: lines ending in "m__3" and "m__12" then both end in "m__" and are
    // treated alike.
    std::erase_if(text, [](char c) { return c >= '0' && c <= '9'; });
    return Crypto::GenerateMd5(WithoutMethodPostfixes(text));
}

}  // namespace framework
