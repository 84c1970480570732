#pragma once

#include <optional>

#include "client/heroes/AvatarEmotion.h"
#include "engine/data/Event.h"
#include "engine/motion/animator/Animator.h"
#include "game/model/PlayerGender.h"

namespace client {

/// Plays the animations of a hero's figure, on foot or on a mount. Belongs on the top node of the figure's
/// visible parts.
class HeroAnimator final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroAnimator>& d);

    engine::Animator* Animator() const { return _mainAnimator.Get(); }

    void Run(bool run);
    void Attack(bool attack);
    void GetHit(bool getHit);
    /// An inactive figure shows the emotion when it's active again.
    void SetupEmotion(AvatarEmotion emotion);

    /// Switches to the animations for the given mount, or does nothing if the hero already has it. `mount` is
    /// the mount's node, or null for a hero on foot.
    void UpdateAnimator(game::model::PlayerGender gender, std::uint64_t mountId, engine::Node* mount);

    /// Called by the animation when the hero has recovered from a hit.
    void EndHit() { _onHitEnded.Raise(); }

private:
    void OnEnable() override;

    /// Starts the idle animation at a random point, so that heroes side by side don't move in step.
    void RandomizeIdle();
    void RestoreActions();

    engine::Ref<engine::Animator> _mainAnimator;
    engine::AnimatorControllerPtr _defaultAnimation;
    engine::AnimatorControllerPtr _defaultBattleAnimation;
    bool _isBattleAnimator = false;
    std::string _baseLayerName = "Base Layer";
    std::vector<engine::NameHash> _randomizeAnimationNames{"Idle", "BattleIdle"};
    float _animationRandomizeValue = 5;
    engine::Event<> _onHitEnded;

    /// 0 on foot; empty until the first look is set.
    std::optional<std::uint64_t> _currentMountId;
    engine::Ref<engine::Node> _currentMount;
    bool _running = false;
    bool _attacking = false;
    bool _gettingHit = false;
    AvatarEmotion _emotion = AvatarEmotion::Normal;
};

}  // namespace client
