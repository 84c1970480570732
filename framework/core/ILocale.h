#pragma once

#include <string>

namespace framework {

/// Where the player lives, as far as known: each answer may be empty.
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
