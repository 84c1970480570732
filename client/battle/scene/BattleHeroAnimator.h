#pragma once

#include "client/battle/scene/IBattleHero.h"
#include "client/heroes/HeroOffScreenDisabler.h"
#include "client/heroes/HeroRenderer.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/stage/WorldGroup.h"
#include "framework/services/audio/PlayAudio.h"
#include "game/model/BattleData.h"

namespace client {

/// How long the parts of an attack take, in seconds.
struct BattleHeroAnimationSettings {
    static void Describe(engine::Descriptor<BattleHeroAnimationSettings>& d);

    /// The dash, at whose end the blow lands.
    float attackToDuration = 0.5f;
    /// The wait beside the target.
    float attackDuration = 0.26f;
    float attackBackDuration = 0.3f;
};

/// Dresses and moves a fighter's figure. Stands on the figure, which leaves its place for attacks.
class BattleHeroAnimator final : public engine::Component, public IBattleHeroPosition {
public:
    static void Describe(engine::Descriptor<BattleHeroAnimator>& d);

    /// Null, or a fighter without an id, empties the figure.
    void Setup(const game::model::BattleData::Fighter* fighter, std::int32_t position, AvatarEmotion emotion);
    /// The figure dashes to the target, strikes and comes back. `onFinish` is called when the blow lands. Who
    /// attacks already does so once, and that blow counts for all. Whoever is still to appear does so first.
    void PerformAttack(std::int32_t positionIndex, engine::Vec3 targetPosition,
                       std::function<void()> onFinish);
    void GetHit();
    void Run(bool value);
    /// The higher, the farther in front.
    int Order() const { return _group->SortingOrder() - _steps; }
    void SetOrder(int order) { _group->SetSortingOrder(order + _steps); }

    /// The blow lands.
    void AttackPerformed();
    /// Called by the figure when it has recovered from a hit.
    void GotHit();

    /// From 1 on in the team, -1 for the player's own figure.
    std::int32_t PositionIndex() const { return _positionIndex; }
    AvatarEmotion Emotion() const { return _emotion; }

    bool IsHidden() const { return _heroRenderer->IsHidden(); }
    bool IsAppearing() const { return _heroRenderer->IsAppearing(); }

    std::int64_t FighterId() const override { return _fighterId; }
    engine::Node* Transform() override { return &Owner(); }
    engine::Camera* Camera() const override { return _camera.Get(); }
    /// Where he stands counts: a blow may knock him over the edge for a moment.
    bool IsVisible() const override { return _camera && !_offScreenDisabler->IsOffScreen(); }

private:
    void Update() override;

    void Attack(engine::Vec2 target);
    void ResetAnimators(std::string_view reason);
    /// To a place beside the figure's own.
    void Dash(engine::Vec3 target, float duration, std::function<void()> onArrived);
    void DashBack();
    /// Whoever strikes or is hit is seen in front of the others.
    void Rise(int steps);

    engine::Ref<HeroRenderer> _heroRenderer;
    engine::Ref<engine::Camera> _camera;
    engine::Ref<framework::PlayAudio> _attackSound;
    engine::Ref<framework::PlayAudio> _attackMaleSound;
    engine::Ref<framework::PlayAudio> _attackFemaleSound;
    std::shared_ptr<const BattleHeroAnimationSettings> _attackSettings;
    engine::Ref<HeroOffScreenDisabler> _offScreenDisabler;
    /// The figure's place among the others.
    engine::Ref<engine::WorldGroup> _group;
    /// Where the figure returns to. Under the same parent, so that it moves along with the team.
    engine::Ref<engine::Node> _initialPositionTransform;

    std::int64_t _fighterId = 0;
    std::int32_t _positionIndex = 0;
    AvatarEmotion _emotion = AvatarEmotion::Normal;
    bool _isFemale = false;
    bool _running = false;
    bool _isAttacking = false;
    int _steps = 0;
    /// Of the attack that begins when he has appeared.
    std::optional<engine::Vec2> _nextTarget;
    float _patience = 0;
    /// Of the running or the next attack.
    std::vector<std::function<void()>> _attackPerformedCallbacks;
    engine::ValueTween<engine::Vec3> _moveAnimation;
    engine::RoutineHandle _return;
};

}  // namespace client
