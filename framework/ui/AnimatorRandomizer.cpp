#include "framework/ui/AnimatorRandomizer.h"

#include <random>

#include "engine/motion/animator/Animator.h"

namespace framework {

void AnimatorRandomizer::Describe(engine::Descriptor<AnimatorRandomizer>& d) {
    d.Fields<&AnimatorRandomizer::_animator, &AnimatorRandomizer::_randomTimeSeconds>();
}

void AnimatorRandomizer::OnEnable() {
    static std::minstd_rand random{std::random_device()()};
    if (_animator) _animator->Advance(std::uniform_real_distribution(0.0f, _randomTimeSeconds)(random));
}

}  // namespace framework
