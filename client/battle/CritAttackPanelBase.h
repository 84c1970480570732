#pragma once

#include "client/battle/CritAttackConfig.h"
#include "client/core/HomePopup.h"
#include "client/heroes/HeroRenderer.h"
#include "client/rewards/AmountItems.h"
#include "engine/motion/animator/Animator.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/PlayerGender.h"

namespace client {

/// Base of the panels that show a critical attack: the player picks a spot, the hero strikes, and the player
/// collects the rewards. The server has already decided the outcome. Some methods are called by the panel's
/// animation clips.
class CritAttackPanelBase : public HomePopup<CritAttackConfig> {
public:
    static void Describe(engine::Descriptor<CritAttackPanelBase>& d);

    /// Attacks the spot that the player picked. Further picks are ignored until the panel opens again.
    virtual void Attack(std::int32_t index) = 0;
    /// Makes the player's hero strike. Called by the panel's clip.
    virtual void TriggerAttack();
    void Collect();
    bool IsPerformingAttack() const { return _isPerformingAttack; }

protected:
    void Setup(const CritAttackConfig& config) override;
    void OnEnable() override;
    void OnDisable() override;

    bool AttackBlocked() const { return _attackBlocked; }
    game::model::PlayerGender MyGender() const { return _playerGender; }

    void StartAttack(std::int32_t index);
    /// Triggers `hit` in the animator, and sets whether the attack succeeds.
    void Hit(engine::Animator& animator) const;

    engine::Animator& MainAnimator() const { return *_mainAnimator; }

private:
    void ShowMyHero() const;
    void ReleaseRewards() const;

    engine::Ref<engine::Animator> _mainAnimator;
    engine::Ref<engine::Animator> _playerAnimator;
    engine::Ref<HeroRenderer> _playerHero;
    engine::Ref<framework::MultiSwitch> _successfulSwitch;
    engine::Ref<XpItem> _xpItem;
    engine::Ref<AttackPointsItem> _attackPointsItem;
    /// The nodes around the two items, from which the rewards fly to their counters.
    engine::Ref<engine::Node> _xpAnimationStart;
    engine::Ref<engine::Node> _scoreAnimationStart;

    bool _attackBlocked = false;
    bool _wasLevelUp = false;
    bool _isPerformingAttack = false;
    /// Whether there are rewards that the player hasn't collected yet.
    bool _hasRewards = false;
    HeldValues _held;
    game::model::PlayerGender _playerGender = game::model::PlayerGender::Male;
};

}  // namespace client
