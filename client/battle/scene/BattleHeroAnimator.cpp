/*
 * Shows a fighter's figure and plays its attacks. `PerformAttack` stores a target, and `Update`
 * starts `Attack` once the figure has appeared or the wait is over. The dash ends in
 * `AttackPerformed`, and a scheduled `DashBack` returns the figure to its place. While
 * `_isAttacking` is set, `ResetAnimators` leaves the animation alone; state that changes meanwhile
 * is stored and applied at the blow. `_stepsInFront` holds the extra sorting order and also tells
 * whether the fighter is away.
 */
#include "client/battle/scene/BattleHeroAnimator.h"

#include "client/core/GameServices.h"
#include "client/heroes/HeroLooks.h"
#include "engine/core/Engine.h"
#include "framework/core/Bind.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"

namespace client {

using framework::SafeFormat;
using game::model::BattleData;
using game::model::PlayerGender;

namespace {

/// Added to the sorting order of fighters who attack or are hit, so that they are in front of the others.
constexpr int ATTACKING = 50;
// Must differ from `ATTACKING`, because `IsAway` recognizes an attacker by that value alone.
constexpr int HIT = 60;
/// The longest time that an attack waits for the figure to appear. Then it begins anyway.
constexpr float PATIENCE_SECONDS = 2;

void Log(const std::string& text) {
    if (auto* const log = framework::Services::Log()) log->Info(text);
}

}  // namespace

void BattleHeroAnimationSettings::Describe(engine::Descriptor<BattleHeroAnimationSettings>& d) {
    using Settings = BattleHeroAnimationSettings;
    d.Fields<&Settings::attackToDuration, &Settings::attackDuration, &Settings::attackBackDuration>();
}

void BattleHeroAnimator::Describe(engine::Descriptor<BattleHeroAnimator>& d) {
    using Animator = BattleHeroAnimator;
    d.RequiredFields<&Animator::_heroRenderer, &Animator::_attackSettings, &Animator::_offScreenDisabler,
                     &Animator::_initialPositionTransform, &Animator::_group>();
    // These may be null: each sound is checked before it plays, and a figure without a camera
    // counts as not visible.
    d.Fields<&Animator::_camera, &Animator::_attackSound, &Animator::_attackMaleSound,
             &Animator::_attackFemaleSound>();
    d.Methods<&Animator::AttackPerformed, &Animator::GotHit>();
}

void BattleHeroAnimator::Setup(const BattleData::Fighter* fighter, std::int32_t position,
                               AvatarEmotion emotion) {
    _emotion = emotion;
    const std::int64_t id = fighter ? fighter->id : 0;
    // If the figure gets another fighter while an attack is still waiting, that attack and its
    // callbacks are dropped. An attack that has already begun keeps its callbacks, so its blow
    // still lands.
    if (std::exchange(_fighterId, id) != id && std::exchange(_nextTarget, std::nullopt))
        _attackPerformedCallbacks.clear();
    if (_fighterId == 0) return _heroRenderer->EnableRendering(false);

    _positionIndex = position;
    auto* const looks = GameServices::GetService<HeroLooks>();
    const HeroLooks::Skin skin = looks ? looks->GetSkin(_fighterId) : nullptr;
    const auto gender = skin ? skin->GetGender() : PlayerGender::Male;
    _isFemale = gender == PlayerGender::Female;
    _offScreenDisabler->SetGender(gender);
    _heroRenderer->Setup(
        skin, looks ? looks->GetMount(_fighterId, GameServices::GetCurrentTimestamp()) : nullptr, _fighterId);
    _heroRenderer->EnableRendering(!_offScreenDisabler->IsOffScreen());
    // Set the face directly, because `ResetAnimators` below does nothing during an attack.
    _heroRenderer->SetupEmotion(emotion);
    _running = false;
    ResetAnimators("setup");
}

void BattleHeroAnimator::SetupEmotion(AvatarEmotion emotion) {
    if (std::exchange(_emotion, emotion) != emotion) _heroRenderer->SetupEmotion(emotion);
}

void BattleHeroAnimator::PerformAttack(std::int32_t positionIndex, engine::Vec3 targetPosition,
                                       std::function<void()> onFinish) {
    // Stored before the check below, so that a call during a waiting or running attack still gets
    // its callback at that blow.
    _attackPerformedCallbacks.push_back(std::move(onFinish));
    if (_isAttacking || _nextTarget) return;
    Log(SafeFormat("performing attack by {0} from position {1} on target ({2}) at: {3}", _fighterId,
                   _positionIndex, positionIndex,
                   SafeFormat("({0}, {1})", targetPosition.x, targetPosition.y)));
    _offScreenDisabler->ForceEnable();
    // Relative to the parent, because both teams may move before the fighter has appeared.
    _nextTarget = Owner().Parent()->ToWorld().Inverse().Point(targetPosition.XY());
    _remainingWait = PATIENCE_SECONDS;
    // Start at once if the figure is already there, instead of in the next frame.
    Update();
}

void BattleHeroAnimator::Update() {
    // Follow the renderer, which switches between the male and the female figure when the fighter's look
    // changes.
    if (_fighterId != 0 && _isFemale == _heroRenderer->IsMale()) {
        // If both values are true, or both false, the stored gender is the opposite of what the
        // renderer shows.
        _isFemale = !_isFemale;
        _offScreenDisabler->ChangeGender(_isFemale ? PlayerGender::Female : PlayerGender::Male);
    }
    if (!_nextTarget) return;
    _remainingWait -= GetEngine().GetClock().Delta();
    // `_nextTarget` is emptied before `Attack` runs, so that the next `Update` doesn't start the
    // same attack again. With steps of 0.5 seconds, the wait goes from 2 to 1.5, 1, 0.5 and 0, and
    // the fifth call ends it at -0.5.
    if (!_heroRenderer->IsAppearing() || _remainingWait < 0)
        Attack(*std::exchange(_nextTarget, std::nullopt));
}

void BattleHeroAnimator::LateUpdate() {
    constexpr engine::NameHash HIT_STATE("Hit");
    // Leave the steps of an attacker alone: any other value would make `IsAway` false before the
    // fighter is back.
    if (IsAway()) return;
    // A hit can end without `GotHit`, for example when the figure leaves the screen.
    const bool isHit = _heroRenderer->Animator()->CurrentState() == HIT_STATE;
    SetStepsInFront(isHit ? HIT : 0);
}

void BattleHeroAnimator::Attack(engine::Vec2 target) {
    // Must come before `_isAttacking` is set, which would turn this call into a mere log entry.
    ResetAnimators("perform attack");
    _isAttacking = true;
    // A return still pending from the previous attack would pull the figure back in the middle of
    // the new dash.
    StopRoutine(_return);

    Dash(engine::Vec3(target, Owner().LocalPosition().z), _attackSettings->attackToDuration, [this] {
        AttackPerformed();
        auto* const runner = GameServices::CoroutineRunner();
        if (!runner) return DashBack();
        // With the default settings, the blow lands after 0.5 seconds, the return begins at 0.76
        // and ends at 1.06.
        _return = runner->ScheduleWithSeconds(framework::Bind<&BattleHeroAnimator::DashBack>(this),
                                              _attackSettings->attackDuration);
    });
    // Call `SetStepsInFront` after `Dash`: if the figure is still returning from an earlier attack, `Dash`
    // ends that first, which resets the steps to 0.
    SetStepsInFront(ATTACKING);
    // The figure steps back for a run-up and arrives at full speed.
    _moveAnimation.SetEase(engine::Ease::InBack);
    _heroRenderer->Attack(true);
    if (_attackSound) _attackSound->Play();
    const auto& voice = _isFemale ? _attackFemaleSound : _attackMaleSound;
    if (voice) voice->Play();
}

// A fighter who is attacking doesn't react to a hit: neither the reset nor the hit takes effect.
void BattleHeroAnimator::GetHit() {
    ResetAnimators("get hit");
    if (!_isAttacking) _heroRenderer->GetHit(true);
}

void BattleHeroAnimator::Run(bool value) {
    // Stored even if the reset is refused during an attack. `AttackPerformed` then passes it on.
    _running = value;
    ResetAnimators("run");
}

void BattleHeroAnimator::GotHit() {
    ResetAnimators("got hit");
}

void BattleHeroAnimator::AttackPerformed() {
    Log(SafeFormat("attack performed by {0}", _fighterId));
    // The list is emptied before the callbacks run, so a callback that adds to it doesn't disturb
    // the loop.
    for (const auto& callback : std::exchange(_attackPerformedCallbacks, {}))
        if (callback) callback();
    // Must be cleared before `ResetAnimators`, which would otherwise refuse.
    _isAttacking = false;
    ResetAnimators("attack performed");
    if (_fighterId != 0) _offScreenDisabler->ClearForced();
}

// True from the start of the dash until `DashBack` has finished, but not while an attack is still
// waiting to begin.
bool BattleHeroAnimator::IsAway() const {
    return _stepsInFront == ATTACKING;
}

void BattleHeroAnimator::ResetAnimators(std::string_view reason) {
    if (!Owner().IsActive()) return;
    if (_isAttacking)
        return Log(
            SafeFormat("not resetting animators, attacking ({0}) fighter id: {1}", reason, _fighterId));
    _heroRenderer->Run(_running);
    _heroRenderer->Attack(false);
    _heroRenderer->GetHit(false);
    _heroRenderer->SetupEmotion(_emotion);
}

void BattleHeroAnimator::Dash(engine::Vec3 target, float duration, std::function<void()> onArrived) {
    if (_moveAnimation) {
        // Completing the earlier move runs its callback. This must happen before `OnComplete`
        // below replaces that callback.
        _moveAnimation.Complete();
        _moveAnimation.Restart(Owner().LocalPosition(), target, duration);
    } else {
        _moveAnimation = engine::tween::LocalPosition(Owner(), target, duration);
        _moveAnimation.SetKept();
    }
    _moveAnimation.OnComplete(this, std::move(onArrived));
}

void BattleHeroAnimator::DashBack() {
    Dash(_initialPositionTransform->LocalPosition(), _attackSettings->attackBackDuration,
         [this] { SetStepsInFront(0); });
    // The tween is shared with the attack, so each direction sets its own easing after `Dash`.
    _moveAnimation.SetEase(engine::Ease::InOutQuad);
}

void BattleHeroAnimator::SetStepsInFront(int steps) {
    // Only the difference is applied, so the usual order survives. With a usual order of 3, going
    // from `HIT` to `ATTACKING` changes 63 by -10 to 53.
    const int change = steps - std::exchange(_stepsInFront, steps);
    if (change != 0) _group->SetSortingOrder(_group->SortingOrder() + change);
}

}  // namespace client
