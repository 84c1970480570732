#pragma once

#include <cstdint>

namespace client {

/// The numbers are those of the figures' animators.
enum class AvatarEmotion : std::int32_t {
    Normal = 0,
    Scared = 1,
    Crying = 2,
    Happy = 3,
    Angry = 4,
    Surprised = 5,
    Tired = 6,
    Happy2 = 7,
    Scared2 = 8,
    Sad = 9,
    Flexing = 10,
};

}  // namespace client
