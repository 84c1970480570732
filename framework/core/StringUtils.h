#pragma once

#include <cstdint>
#include <string>

namespace framework::StringUtils {

/// Groups the digits in threes, as in 1 234 567. With `forceSign`, 0 and positive numbers start with "+".
std::string FormatLongNumber(std::int64_t number, bool forceSign = false);

/// Shortens numbers from 10000 on to thousands (k), millions (M) or billions (G). Cuts them off after two
/// decimals, as in 12.34k.
std::string FormatBigNumberWithSymbols(std::int64_t value);

/// Returns a size such as 1.5 MB or, without a space, 1.5kB.
std::string BytesToHumanReadable(std::int64_t value, int roundDigits);

}  // namespace framework::StringUtils
