/*
 * Reads a locale's decimal separator and formats dates through ICU. The constructor looks up the
 * separator once, while `Format` builds a new ICU formatter for each call. ICU failures don't
 * throw: the separator falls back to a dot and `Format` returns nothing.
 */
#include "framework/core/Culture.h"

#include <unicode/dcfmtsym.h>
#include <unicode/locid.h>
#include <unicode/smpdtfmt.h>
#include <unicode/timezone.h>

#include <memory>

namespace framework {

namespace {

std::unique_ptr<icu::DateFormat> MakeDateFormat(std::string_view pattern, const icu::Locale& locale) {
    using icu::DateFormat;
    // ICU's factory functions hand over ownership, so the results go straight into a `unique_ptr`.
    if (pattern == "d")
        return std::unique_ptr<DateFormat>(DateFormat::createDateInstance(DateFormat::kShort, locale));
    if (pattern == "t")
        return std::unique_ptr<DateFormat>(DateFormat::createTimeInstance(DateFormat::kShort, locale));
    if (pattern == "T")
        return std::unique_ptr<DateFormat>(DateFormat::createTimeInstance(DateFormat::kMedium, locale));

    UErrorCode status = U_ZERO_ERROR;
    auto format =
        std::make_unique<icu::SimpleDateFormat>(icu::UnicodeString::fromUTF8(pattern), locale, status);
    return U_SUCCESS(status) ? std::move(format) : nullptr;
}

}  // namespace

const Culture& Culture::Current() {
    // Never deleted, so that destructors of other static objects can still use it at exit.
    // Initialization of a local static is thread-safe.
    static const Culture& current = *new Culture(icu::Locale::getDefault().getName());
    return current;
}

Culture::Culture(std::string name) : _name(std::move(name)), _decimalSeparator(".") {
    UErrorCode status = U_ZERO_ERROR;
    const icu::DecimalFormatSymbols symbols(icu::Locale(_name.c_str()), status);
    if (U_FAILURE(status)) return;
    // `toUTF8String` appends, so without this a comma would give ".," instead of ",".
    _decimalSeparator.clear();
    symbols.getConstSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol)
        .toUTF8String(_decimalSeparator);
}

std::optional<std::string> Culture::Format(DateTime time, std::string_view pattern) const {
    const auto format = MakeDateFormat(pattern, icu::Locale(_name.c_str()));
    if (!format) return std::nullopt;
    // `time` is already local, so it must not be shifted again.
    format->setTimeZone(*icu::TimeZone::getGMT());
    icu::UnicodeString text;
    // ICU counts in milliseconds, `DateTime` in seconds: 43629 s becomes 43629000 ms, which is
    // 12:07:09.
    format->format(static_cast<UDate>(time.time_since_epoch().count()) * U_MILLIS_PER_SECOND, text);
    // Few fonts have the narrow space that some locales put before AM and PM.
    text.findAndReplace(icu::UnicodeString(u'\u202f'), icu::UnicodeString(u' '));
    std::string result;
    return text.toUTF8String(result);
}

}  // namespace framework
