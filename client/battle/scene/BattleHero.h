#pragma once

#include "client/battle/scene/BattleHeroAnimator.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// A place for a fighter in a battle scene, with the figure that stands there.
class BattleHero final : public engine::Component {
public:
    using Fighter = game::model::BattleData::Fighter;

    static void Describe(engine::Descriptor<BattleHero>& d);

    /// Null empties the place. Without `initialSetup` nothing happens unless something is new.
    void Setup(const Fighter* fighter, std::int32_t position, bool initialSetup, AvatarEmotion emotion);
    /// Takes the place and the size that the node marks, under a parent as large as the node's.
    void SetupInitialPosition(const engine::Node& place);

    void PerformAttack(std::int32_t positionIndex, engine::Vec3 targetPosition,
                       std::function<void()> onFinish) {
        _heroAnimator->PerformAttack(positionIndex, targetPosition, std::move(onFinish));
    }
    void GetHit() { _heroAnimator->GetHit(); }
    void Run(bool value) { _heroAnimator->Run(value); }

    /// Where attackers stand to strike this one.
    engine::Node& AttackSpot() const { return *_attackSpot; }
    /// 0 while the place is empty.
    std::int64_t FighterId() const { return _heroAnimator->FighterId(); }
    std::int32_t PositionIndex() const { return _heroAnimator->PositionIndex(); }
    IBattleHeroPosition* BattleHeroPosition() const { return _heroAnimator.Get(); }

private:
    engine::Ref<BattleHeroAnimator> _heroAnimator;
    engine::Ref<engine::Node> _attackSpot;
    engine::Ref<HeroOffScreenDisabler> _offScreenDisabler;
    /// 1 for the player's own hero.
    engine::Ref<framework::MultiSwitch> _isPlayerHeroSwitch;
};

/// The monster of a boss event.
class BattleBoss final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleBoss>& d);

    void GetHit();
    engine::Node& AttackSpot() const { return *_attackSpot; }

private:
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Node> _attackSpot;
};

}  // namespace client
