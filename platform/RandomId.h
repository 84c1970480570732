#pragma once

#include <random>
#include <sstream>
#include <string>

namespace platform {

/// A text that nobody else has and nobody can guess.
inline std::string MakeRandomId() {
    constexpr int WORDS = 8;
    std::random_device random;
    std::ostringstream id;
    id << std::hex;
    for (int i = 0; i < WORDS; ++i) id << random();
    return id.str();
}

}  // namespace platform
