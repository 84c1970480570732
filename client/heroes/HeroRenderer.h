#pragma once

#include <cstdint>

#include "engine/motion/animator/Animator.h"

namespace client {

/// The numbers are those of the figures' animator.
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

/// A hero as a living figure.
class HeroRenderer final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroRenderer>& d);

    void SetupEmotion(AvatarEmotion emotion);

private:
    void OnEnable() override;

    engine::Ref<engine::Animator> _figure;
    AvatarEmotion _emotion = AvatarEmotion::Normal;
};

}  // namespace client
