#pragma once

#include <string>

namespace framework {

/// The player's country, language and time zone. A string may be empty if its value isn't known.
class ILocale {
public:
    virtual ~ILocale() = default;

    /// Such as US.
    virtual std::string CountryCode() const = 0;
    /// Such as en.
    virtual std::string LanguageCode() const = 0;
    /// Such as (GMT+01:00) Local Time.
    virtual std::string TimeZoneName() const = 0;
};

}  // namespace framework
