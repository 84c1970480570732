#pragma once

#include "framework/core/IAndroidBridge.h"
#include "framework/core/ILocale.h"
#include "framework/core/ILogger.h"

namespace framework {

/// The phone's language, country and time zone, read once in the constructor.
class AndroidLocale final : public ILocale {
public:
    AndroidLocale(IAndroidBridge& bridge, ILogger& logger);

    std::string CountryCode() const override { return _countryCode; }
    std::string LanguageCode() const override { return _languageCode; }
    std::string TimeZoneName() const override { return _timeZoneName; }

private:
    std::string _countryCode;
    std::string _languageCode;
    std::string _timeZoneName;
};

}  // namespace framework
