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

    /// The dash to the target. The blow lands at its end.
    float attackToDuration = 0.5f;
    /// The pause beside the target.
    float attackDuration = 0.26f;
    float attackBackDuration = 0.3f;
};

/// Dresses a fighter's figure and moves it during attacks. Belongs on a child of the `BattleHero`'s node, so
/// that the fighter's place stays where it is.
class BattleHeroAnimator final : public engine::Component, public IBattleHeroPosition {
public:
    static void Describe(engine::Descriptor<BattleHeroAnimator>& d);

    /// Null, or a fighter without an id, hides the figure.
    void Setup(const game::model::BattleData::Fighter* fighter, std::int32_t position, AvatarEmotion emotion);
    /// Changes only the face, even during an attack.
    void SetupEmotion(AvatarEmotion emotion);
    /// Makes the fighter dash to the target, strike and return. `onFinish` is called when the blow lands.
    /// Further calls before then don't start another attack, but their `onFinish` is called at the same blow.
    /// If the figure is still appearing, the attack waits for that, but not for long.
    void PerformAttack(std::int32_t positionIndex, engine::Vec3 targetPosition,
                       std::function<void()> onFinish);
    void GetHit();
    void Run(bool value);
    /// The figure's usual sorting order, without what is added during attacks and hits. Higher orders are in
    /// front.
    int Order() const { return _group->SortingOrder() - _stepsInFront; }
    void SetOrder(int order) { _group->SetSortingOrder(order + _stepsInFront); }

    /// Ends the attack and calls the `onFinish` of `PerformAttack`. Called when the blow lands.
    void AttackPerformed();
    /// Called by the figure when it has recovered from a hit.
    void GotHit();

    /// The number of the fighter's place, counted from 1. -1 for the separate figure that only shows the
    /// player.
    std::int32_t PositionIndex() const { return _positionIndex; }
    AvatarEmotion Emotion() const { return _emotion; }

    bool IsHidden() const { return _heroRenderer->IsHidden(); }
    bool IsAppearing() const { return _heroRenderer->IsAppearing(); }
    /// Whether the fighter has left its place to attack and hasn't returned yet.
    bool IsAway() const;

    std::int64_t FighterId() const override { return _fighterId; }
    engine::Node* Transform() override { return &Owner(); }
    engine::Camera* Camera() const override { return _camera.Get(); }
    /// Depends on the fighter's place, because an attack may take the figure out of view for a moment.
    bool IsVisible() const override { return _camera && !_offScreenDisabler->IsOffScreen(); }

private:
    void Update() override;
    void LateUpdate() override;

    void Attack(engine::Vec2 target);
    void ResetAnimators(std::string_view reason);
    /// Moves the figure to `target`, in the coordinates of its parent.
    void Dash(engine::Vec3 target, float duration, std::function<void()> onArrived);
    void DashBack();
    /// Sets how much is added to the figure's usual sorting order. Attackers and fighters who are hit must
    /// not be covered.
    void SetStepsInFront(int steps);

    engine::Ref<HeroRenderer> _heroRenderer;
    engine::Ref<engine::Camera> _camera;
    engine::Ref<framework::PlayAudio> _attackSound;
    engine::Ref<framework::PlayAudio> _attackMaleSound;
    engine::Ref<framework::PlayAudio> _attackFemaleSound;
    std::shared_ptr<const BattleHeroAnimationSettings> _attackSettings;
    engine::Ref<HeroOffScreenDisabler> _offScreenDisabler;
    /// Its sorting order decides which fighters are in front.
    engine::Ref<engine::WorldGroup> _group;
    /// Where the figure returns to. The node has the same parent as the figure, so it moves along with the
    /// team.
    engine::Ref<engine::Node> _initialPositionTransform;

    std::int64_t _fighterId = 0;
    std::int32_t _positionIndex = 0;
    AvatarEmotion _emotion = AvatarEmotion::Normal;
    bool _isFemale = false;
    bool _running = false;
    bool _isAttacking = false;
    int _stepsInFront = 0;
    /// The target of an attack that hasn't begun yet, because the figure is still appearing.
    std::optional<engine::Vec2> _nextTarget;
    float _remainingWait = 0;
    /// Callbacks for the running or the next attack.
    std::vector<std::function<void()>> _attackPerformedCallbacks;
    engine::ValueTween<engine::Vec3> _moveAnimation;
    engine::RoutineHandle _return;
};

}  // namespace client
