#pragma once

#include <functional>
#include <optional>

#include "engine/data/Event.h"
#include "engine/motion/animator/Animator.h"
#include "game/model/PlayerGender.h"

namespace client {

/// Moves a hero's figure, on foot or on a mount. Stands on the figure's top node.
class HeroAnimator final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroAnimator>& d);

    engine::Animator* Animator() const { return _mainAnimator.Get(); }

    void Run(bool run);
    void Attack(bool attack);
    void GetHit(bool getHit);

    /// Chooses how the figure moves when the mount has changed. The object is null while there is none.
    /// `onRebind` is called when the animator has begun anew with the mount's nodes.
    void UpdateAnimator(game::model::PlayerGender gender, std::uint64_t mountId, engine::Node* mount,
                        std::function<void()> onRebind);

    /// Called by the animation when the hero has recovered from a hit.
    void EndHit() { _onHitEnded.Raise(); }

private:
    void OnEnable() override;

    /// Heroes who stand side by side don't breathe as one.
    void RandomizeIdle();
    void ApplyFlags();

    engine::Ref<engine::Animator> _mainAnimator;
    engine::AnimatorControllerPtr _defaultAnimation;
    engine::AnimatorControllerPtr _defaultBattleAnimation;
    bool _isBattleAnimator = false;
    std::string _baseLayerName = "Base Layer";
    std::vector<engine::NameHash> _randomizeAnimationNames{"Idle", "BattleIdle"};
    float _animationRandomizeValue = 5;
    engine::Event<> _onHitEnded;

    /// 0 on foot; none before the first look.
    std::optional<std::uint64_t> _currentMountId;
    engine::Ref<engine::Node> _currentMount;
    bool _running = false;
    bool _attacking = false;
    bool _gettingHit = false;
};

}  // namespace client
