/*
 * Passes a hero's actions on to an animator and remembers each one, because the animator can lose
 * them. The remembered values are sent again after the controller is replaced for another mount,
 * and once more after the rebind a frame later. Enabling restores just running and the emotion,
 * then shifts the idle animation.
 */
#include "client/heroes/HeroAnimator.h"

#include <random>

#include "client/core/GameServices.h"
#include "client/heroes/MountBehaviour.h"
#include "framework/core/Bind.h"

namespace client {
namespace {

constexpr engine::NameHash RUN("run");
constexpr engine::NameHash ATTACK("attack");
constexpr engine::NameHash HIT("hit");
constexpr engine::NameHash EMOTION("emotion");

void SetTrigger(engine::Animator& animator, engine::NameHash trigger, bool isSet) {
    // Resetting first drops a trigger that hasn't been consumed yet, so passing false cancels a
    // pending action.
    animator.ResetTrigger(trigger);
    if (isSet) animator.SetTrigger(trigger);
}

}  // namespace

void HeroAnimator::Describe(engine::Descriptor<HeroAnimator>& d) {
    d.RequiredFields<&HeroAnimator::_mainAnimator, &HeroAnimator::_defaultAnimation,
                     &HeroAnimator::_defaultBattleAnimation>();
    d.Fields<&HeroAnimator::_isBattleAnimator, &HeroAnimator::_baseLayerName,
             &HeroAnimator::_randomizeAnimationNames, &HeroAnimator::_animationRandomizeValue,
             &HeroAnimator::_onHitEnded>();
    d.Methods<&HeroAnimator::EndHit>();
}

void HeroAnimator::Run(bool run) {
    _running = run;
    _mainAnimator->SetBool(RUN, run);
}

void HeroAnimator::Attack(bool attack) {
    _attacking = attack;
    SetTrigger(*_mainAnimator, ATTACK, attack);
}

void HeroAnimator::GetHit(bool getHit) {
    // Stays true until a call with false; EndHit doesn't clear it. While it's true, a change of
    // mount triggers the hit again.
    _gettingHit = getHit;
    SetTrigger(*_mainAnimator, HIT, getHit);
}

void HeroAnimator::SetupEmotion(AvatarEmotion emotion) {
    _emotion = emotion;
    _mainAnimator->SetInt(EMOTION, static_cast<int>(emotion));
}

void HeroAnimator::UpdateAnimator(game::model::PlayerGender gender, std::uint64_t mountId,
                                  engine::Node* mount) {
    // The stored id starts empty, which differs from 0, so the first call for a hero on foot still
    // gets past this check. The node is compared too, since the same mount may come with a new
    // node.
    if (mountId == _currentMountId && mount == _currentMount.Get()) return;
    _currentMountId = mountId;
    _currentMount = mount;
    const auto* const behaviour = mount ? mount->Get<MountBehaviour>() : nullptr;
    engine::AnimatorControllerPtr controller =
        behaviour ? behaviour->GetAnimation(gender, _isBattleAnimator) : nullptr;
    // Used on foot, for a node without MountBehaviour, and for a mount that has no controller for
    // this gender.
    if (!controller) controller = _isBattleAnimator ? _defaultBattleAnimation : _defaultAnimation;
    _mainAnimator->SetController(std::move(controller));
    RestoreActions();
    auto* const runner = behaviour ? GameServices::CoroutineRunner() : nullptr;
    if (!runner) return;
    const auto rebind = [this] {
        _mainAnimator->Rebind();
        RestoreActions();
    };
    // Only a mount with a MountBehaviour needs the rebind. Rebinding resets the animator, hence
    // the second RestoreActions.
    runner->ScheduleWithFrames(1, framework::Bind(this, rebind));
}

void HeroAnimator::OnEnable() {
    // The animator loses its parameters while its node is inactive.
    if (_running) _mainAnimator->SetBool(RUN, true);
    SetupEmotion(_emotion);
    RandomizeIdle();
}

void HeroAnimator::RandomizeIdle() {
    const engine::NameHash state = _mainAnimator->CurrentState(_baseLayerName);
    if (std::ranges::find(_randomizeAnimationNames, state) == _randomizeAnimationNames.end()) return;
    // Shared by all heroes, so each draws the next number of one sequence. With the default value
    // of 5, an idle animation is advanced by 0 to 5.
    static std::minstd_rand random;
    _mainAnimator->Advance(std::uniform_real_distribution<float>(0, _animationRandomizeValue)(random));
}

void HeroAnimator::RestoreActions() {
    Run(_running);
    Attack(_attacking);
    GetHit(_gettingHit);
    SetupEmotion(_emotion);
}

}  // namespace client
