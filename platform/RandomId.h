#pragma once

#include <random>
#include <sstream>
#include <string>

namespace platform {

/// Returns a random string that is unique and can't be guessed.
inline std::string MakeRandomId() {
    constexpr int WORDS = 8;
    std::random_device random;
    std::ostringstream id;
    id << std::hex;
    for (int i = 0; i < WORDS; ++i) id << random();
    return id.str();
}

}  // namespace platform
