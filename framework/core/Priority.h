#pragma once

#include <cstdint>

namespace framework {

enum class Priority : std::int16_t { Debug = 0, Trace = 1, Info = 2, Warning = 3, Error = 4, Exception = 5 };

}  // namespace framework
