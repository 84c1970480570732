#pragma once

#include <optional>

#include "client/battle/scene/BattleHeroAnimator.h"
#include "engine/motion/tween/Sequence.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// A figure in a battle scene, which can show different fighters in turn. It has one of the scene's places,
/// or is in reserve.
class BattleHero final : public engine::Component {
public:
    using Fighter = game::model::BattleData::Fighter;

    static void Describe(engine::Descriptor<BattleHero>& d);

    /// Shows a fighter, or nobody for null. `position` is the number of the fighter's place (see
    /// `PositionIndex`); it doesn't move the figure. Without `initialSetup`, the figure changes only if the
    /// fighter, `position` or `emotion` is different, and a fighter whom it already shows walks to the place
    /// from `ExchangePlaces`.
    void Setup(const Fighter* fighter, std::int32_t position, bool initialSetup, AvatarEmotion emotion);
    /// Makes the node the figure's place: the figure takes its position and scale. The parents of both must
    /// be equally large.
    void SetupInitialPosition(engine::Node& place);
    /// Swaps the places of two figures. Call `Setup` for both afterwards.
    void ExchangePlaces(BattleHero& other);
    /// Keeps showing the fighter until `successor` has appeared and the fighter's attack has ended, or until
    /// `successor` shows nobody. Until then, `Setup` with null has no effect, unless it is an initial setup.
    void LeaveAfter(BattleHero& successor) { _successor = &successor; }

    void PerformAttack(std::int32_t positionIndex, engine::Vec3 targetPosition,
                       std::function<void()> onFinish);
    void GetHit() { _heroAnimator->GetHit(); }
    /// Makes the figure run while its whole team moves. Figures that walk to their place run anyway.
    void Run(bool value);

    /// Where attackers stand to strike this fighter.
    engine::Node& AttackSpot() const { return *_attackSpot; }
    /// 0 while the figure shows nobody.
    std::int64_t FighterId() const { return _heroAnimator->FighterId(); }
    std::int32_t PositionIndex() const { return _heroAnimator->PositionIndex(); }
    /// Whether the figure is hidden because the fighter's look hasn't loaded yet.
    bool IsHidden() const { return _heroAnimator->IsHidden(); }
    IBattleHeroPosition* BattleHeroPosition() const { return _heroAnimator.Get(); }

private:
    struct Place {
        /// Null while the figure is in reserve, and while no battleground is shown.
        engine::Ref<engine::Node> node;
        /// Whether fighters at this place face left.
        bool isMirrored = false;
        int order = 0;
    };
    /// A figure's position, size and sorting order. While it walks, they can differ from those of its place.
    struct Stance {
        engine::Vec3 position;
        engine::Vec3 size;
        int order;
    };

    void Update() override;

    void Show(const Fighter* fighter, std::int32_t position, AvatarEmotion emotion);
    /// Returns the figure's place. At first, this has the direction and sorting order from the template.
    Place& OwnPlace();
    Stance CurrentStance() const;
    void TakePlace();
    /// Lets the figure walk from `stance` to its place. The figure's node must already be at that place.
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
