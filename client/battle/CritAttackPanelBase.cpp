/*
 * Runs the part of a critical attack that all its panels share: the player's hero, the outcome,
 * and the rewards that are held back until the player collects them. `Setup` stores the outcome
 * and the held values, a subclass's `Attack` calls `StartAttack`, and the clip's `TriggerAttack`
 * lets the hero strike. The rewards are released once per `Setup`, either by `Collect` or, if the
 * panel goes away first, by `OnDisable`. `_hasRewards` decides which of the two does it.
 */
#include "client/battle/CritAttackPanelBase.h"

#include "client/core/BattleSceneEvents.h"
#include "client/core/GameServices.h"
#include "client/core/NewLevels.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/HeroLooks.h"
#include "game/model/BattleMove.h"
#include "game/model/Events.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Player;
using game::model::RaiseEvent;
using game::model::Root;

namespace {

constexpr engine::NameHash HIT("hit");
constexpr engine::NameHash IS_SUCCESSFUL("isSuccessful");
constexpr engine::NameHash TARGET("target");

}  // namespace

void CritAttackPanelBase::Describe(engine::Descriptor<CritAttackPanelBase>& d) {
    using Panel = CritAttackPanelBase;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_mainAnimator, &Panel::_playerAnimator, &Panel::_playerHero,
                     &Panel::_successfulSwitch, &Panel::_xpItem, &Panel::_attackPointsItem,
                     &Panel::_xpAnimationStart, &Panel::_scoreAnimationStart>();
    d.Methods<&Panel::Attack, &Panel::TriggerAttack, &Panel::Collect>();
}

void CritAttackPanelBase::Setup(const CritAttackConfig& config) {
    const auto* const result = config.critResult.get();
    // Without a result the attack counts as successful, with no score and no experience.
    _attackBlocked = result && result->IsBlocked();
    _wasLevelUp = config.wasLevelUp;
    _held = config.held;
    _hasRewards = true;
    HomePopup::Setup(config);
    _successfulSwitch->SetState(!_attackBlocked);

    const std::int64_t score = result ? result->score : 0;
    const game::model::AttackPointsItemConfig points(static_cast<std::uint64_t>(score));
    _attackPointsItem->Setup(&points);
    // An amount of 0 hides the whole node, not just the item inside it.
    _scoreAnimationStart->SetActive(score != 0);
    const std::int64_t xp = result ? result->xp : 0;
    const game::model::XpItemConfig experience(static_cast<std::uint64_t>(xp));
    _xpItem->Setup(&experience);
    _xpAnimationStart->SetActive(xp != 0);

    const auto* const me = GameServices::Data(&Root::player);
    _playerGender = me && me->skin ? me->skin->GetGender() : game::model::PlayerGender::Male;
    ShowMyHero();
}

void CritAttackPanelBase::OnEnable() {
    _isPerformingAttack = false;
}

void CritAttackPanelBase::OnDisable() {
    // Another screen may have replaced this panel before the player collected the rewards.
    if (std::exchange(_hasRewards, false)) ReleaseRewards();
    // Cleared after the release above, which still needs the values.
    _held = {};
}

void CritAttackPanelBase::StartAttack(std::int32_t index) {
    _isPerformingAttack = true;
    // The target is set before the trigger, so that the animator knows the spot when it reacts.
    // The player's own animator only gets the target here; its trigger follows in `TriggerAttack`.
    _mainAnimator->SetInt(TARGET, index);
    Hit(*_mainAnimator);
    _playerAnimator->SetInt(TARGET, index);
}

void CritAttackPanelBase::Hit(engine::Animator& animator) const {
    animator.SetBool(IS_SUCCESSFUL, !_attackBlocked);
    animator.ResetTrigger(HIT);
    animator.SetTrigger(HIT);
}

void CritAttackPanelBase::TriggerAttack() {
    Hit(*_playerAnimator);
    _playerHero->Attack(true);
}

void CritAttackPanelBase::Collect() {
    // A second tap on the button ends here, so the rewards aren't released twice and `onClose`
    // isn't called twice.
    if (!std::exchange(_hasRewards, false)) return;
    ReleaseRewards();
    auto onClose = TakeOnClose();
    // Copied because closing may disable the panel, and `OnDisable` empties `_held`.
    const HeldValues rest = _held;
    // With a new level, `onClose` is handed to the level popup below instead of being called here.
    if (!_wasLevelUp && onClose) onClose();
    ForceClose();
    if (_wasLevelUp) NewLevels::ShowRolledLevel(rest, std::move(onClose));
}

void CritAttackPanelBase::ReleaseRewards() const {
    // Experience and score fly from their nodes on the panel, so this has to happen while the
    // panel is still there, before `ForceClose`.
    _held.Release({PlayerValue::Xp}, *_xpAnimationStart);
    _held.Release({PlayerValue::Level});
    // The battle scene doesn't need to repeat the attack that this panel presents.
    RaiseEvent<SkipHeroAttackEventData>(MyId());
    _held.Release({PlayerValue::Score}, *_scoreAnimationStart);
}

void CritAttackPanelBase::ShowMyHero() const {
    auto* const looks = GameServices::GetService<HeroLooks>();
    if (!looks) return;
    const std::int64_t me = MyId();
    _playerHero->Setup(looks->GetSkin(me), looks->GetMount(me, GameServices::GetCurrentTimestamp()), me);
}

}  // namespace client
