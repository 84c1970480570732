#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "framework/core/TimeUtils.h"

namespace framework {

/// The number and date formats of a locale.
class Culture {
public:
    /// Returns the formats of the device's locale. The locale is determined once, by the first call.
    static const Culture& Current();

    /// `name` is a locale's name, such as "de_DE".
    explicit Culture(std::string name);

    const std::string& DecimalSeparator() const { return _decimalSeparator; }

    /// Formats a date and time. `pattern` is "d" for the short date, "t" or "T" for the short or long time,
    /// or a custom pattern such as "dd MMM HH:mm". Returns nothing if the pattern is malformed.
    std::optional<std::string> Format(DateTime time, std::string_view pattern) const;

private:
    std::string _name;
    std::string _decimalSeparator;
};

}  // namespace framework
