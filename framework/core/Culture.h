#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "framework/core/TimeUtils.h"

namespace framework {

/// The decimal separator and the date formats of a locale.
class Culture {
public:
    /// Returns the formats of the device's locale. The locale is determined once, by the first call.
    static const Culture& Current();

    /// `name` is a locale's name, such as "de_DE".
    explicit Culture(std::string name);

    const std::string& DecimalSeparator() const { return _decimalSeparator; }

    /// Formats a date and time. `pattern` is "d" for the short date, "t" for the time, "T" for the time with
    /// seconds, or a custom pattern such as "dd MMM HH:mm". Patterns aren't checked: unknown letters make the
    /// text incomplete. Returns nothing if the system can't provide the format.
    std::optional<std::string> Format(DateTime time, std::string_view pattern) const;

private:
    std::string _name;
    std::string _decimalSeparator;
};

}  // namespace framework
