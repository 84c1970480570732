#pragma once

#include <optional>

#include "client/battle/scene/BattleHeroAnimator.h"
#include "engine/motion/tween/Sequence.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// A figure of a battle scene, which shows one fighter after the other. It has one of the scene's places, or
/// none while it isn't needed.
class BattleHero final : public engine::Component {
public:
    using Fighter = game::model::BattleData::Fighter;

    static void Describe(engine::Descriptor<BattleHero>& d);

    /// Null empties the figure. Without `initialSetup` nothing happens unless something is new, and whoever
    /// has another place walks there.
    void Setup(const Fighter* fighter, std::int32_t position, bool initialSetup, AvatarEmotion emotion);
    /// Takes the place and the size that the node marks, under a parent as large as the node's.
    void SetupInitialPosition(engine::Node& place);
    /// To be followed by set-ups.
    void ExchangePlaces(BattleHero& other);
    /// Stays until the other one has appeared, unless it is set up for somebody.
    void LeaveAfter(BattleHero& successor) { _successor = &successor; }

    void PerformAttack(std::int32_t positionIndex, engine::Vec3 targetPosition,
                       std::function<void()> onFinish);
    void GetHit() { _heroAnimator->GetHit(); }
    /// While the whole team moves. Whoever walks does so anyway.
    void Run(bool value);

    /// Where attackers stand to strike this one.
    engine::Node& AttackSpot() const { return *_attackSpot; }
    /// 0 while the place is empty.
    std::int64_t FighterId() const { return _heroAnimator->FighterId(); }
    std::int32_t PositionIndex() const { return _heroAnimator->PositionIndex(); }
    /// The fighter's look is still on its way.
    bool IsHidden() const { return _heroAnimator->IsHidden(); }
    IBattleHeroPosition* BattleHeroPosition() const { return _heroAnimator.Get(); }

private:
    struct Place {
        /// Null for one outside the scene.
        engine::Ref<engine::Node> node;
        /// Whoever stands there looks to the left.
        bool isMirrored = false;
        int order = 0;
    };
    /// How it stands there just now, perhaps on its way.
    struct Stance {
        engine::Vec3 position;
        engine::Vec3 size;
        int order;
    };

    void Update() override;

    void Show(const Fighter* fighter, std::int32_t position, AvatarEmotion emotion);
    /// At first the one that the template gives it.
    Place& OwnPlace();
    Stance CurrentStance() const;
    void TakePlace();
    /// To the place that it has taken already.
    void WalkFrom(const Stance& stance);

    engine::Ref<BattleHeroAnimator> _heroAnimator;
    engine::Ref<engine::Node> _attackSpot;
    engine::Ref<HeroOffScreenDisabler> _offScreenDisabler;
    /// 1 for the player's own hero.
    engine::Ref<framework::MultiSwitch> _isPlayerHeroSwitch;

    std::optional<Place> _place;
    engine::Ref<BattleHero> _successor;
    engine::Sequence _walk;
    bool _isTeamRunning = false;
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
