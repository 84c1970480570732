/*
 * Asks Java's default locale and time zone for their values through the bridge. If a call throws,
 * the error is logged, the fields already set keep their values and the others stay empty.
 */
#include "framework/core/AndroidLocale.h"

#include "framework/core/Format.h"

namespace framework {

AndroidLocale::AndroidLocale(IAndroidBridge& bridge, ILogger& logger) {
    try {
        const auto locale = bridge.CallStatic("java.util.Locale", "getDefault");
        _languageCode = locale->CallText("getLanguage");
        _countryCode = locale->CallText("getCountry");

        const auto timeZone = bridge.CallStatic("java.util.TimeZone", "getDefault");
        // Java gives milliseconds, without daylight saving time: 19800000 becomes 19800 seconds,
        // which is 5:30 hours.
        const int offsetSeconds = timeZone->CallInt("getRawOffset") / 1000;
        _timeZoneName = SafeFormat("(GMT{0}{1}) Local Time", offsetSeconds < 0 ? "-" : "+",
                                   TimeUtils::FormatHourMinutesFromSeconds(offsetSeconds));
    } catch (...) {
        logger.GetWrapper("ANDROID_LOCALE")->Exception(std::current_exception());
    }
}

}  // namespace framework
