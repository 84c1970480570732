#pragma once

#include "engine/data/Descriptor.h"

namespace engine {
class Animator;
}

namespace framework {

/// Starts an animation at a random point, so that several of the same kind don't move in step.
class AnimatorRandomizer : public engine::Component {
public:
    static void Describe(engine::Descriptor<AnimatorRandomizer>& d);

private:
    void OnEnable() override;

    engine::Ref<engine::Animator> _animator;
    float _randomTimeSeconds = 10;
};

}  // namespace framework
