#pragma once

#include <functional>

#include "engine/motion/animator/Animator.h"

namespace client {

/// A chest that opens. Its animation calls `OpeningChest` when the lid springs open, and `ShowRewards` when
/// the rewards come out.
class AnimatedChest : public engine::Component {
public:
    static void Describe(engine::Descriptor<AnimatedChest>& d);

    void SetOpeningChestAction(std::function<void()> action) { _openingChestAction = std::move(action); }
    void SetShowRewardsAction(std::function<void()> action) { _showRewardsAction = std::move(action); }

    void Open(bool isMultiple) { Open(*_animator, isMultiple); }
    /// Starts the opening animation. Also used for the items in the chest, whose animators have the same
    /// parameters.
    static void Open(engine::Animator& animator, bool isMultiple);

    /// Both are called by the animation.
    void OpeningChest();
    void ShowRewards();

private:
    engine::Ref<engine::Animator> _animator;
    std::function<void()> _openingChestAction;
    std::function<void()> _showRewardsAction;
};

}  // namespace client
