#pragma once

#include <cstdint>
#include <string>

namespace framework::StringUtils {

/// In groups of three, such as 1 234 567. With `forceSign` a "+" stands before 0 and more.
std::string FormatLongNumber(std::int64_t number, bool forceSign = false);

/// From 10000 on in thousands, millions or thousand millions, cut to two decimals, such as 12.34k.
std::string FormatBigNumberWithSymbols(std::int64_t value);

/// Such as 1.5kB or 1.5 MB.
std::string BytesToHumanReadable(std::int64_t value, int roundDigits);

}  // namespace framework::StringUtils
