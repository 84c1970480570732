#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "framework/core/TimeUtils.h"

namespace framework {

/// How numbers and dates are written where the player lives.
class Culture {
public:
    /// The device's own, read once.
    static const Culture& Current();

    /// By a name such as "de_DE".
    explicit Culture(std::string name);

    const std::string& DecimalSeparator() const { return _decimalSeparator; }

    /// `pattern` is "d" for the short date, "t" or "T" for the short or long time, or made of parts such as
    /// "dd MMM HH:mm". Nothing when it is malformed.
    std::optional<std::string> Format(DateTime time, std::string_view pattern) const;

private:
    std::string _name;
    std::string _decimalSeparator;
};

}  // namespace framework
