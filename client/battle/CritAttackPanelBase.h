#pragma once

#include "client/battle/CritAttackConfig.h"
#include "client/core/HomePopup.h"
#include "client/heroes/HeroRenderer.h"
#include "client/rewards/AmountItems.h"
#include "engine/motion/animator/Animator.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/PlayerGender.h"

namespace client {

/// Stages a critical attack whose outcome is known: the player picks a spot, the hero strikes, and the result
/// is collected. Until then the top bar holds back what it brought. The clips of the panel say when what
/// happens.
class CritAttackPanelBase : public HomePopup<CritAttackConfig> {
public:
    static void Describe(engine::Descriptor<CritAttackPanelBase>& d);

    /// The player's pick, of which there is one in each opening.
    virtual void Attack(std::int32_t index) = 0;
    /// The fighters begin to move.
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
    /// Lets it do its part of the blow.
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
    /// The items as a whole, from where they fly to the player's values.
    engine::Ref<engine::Node> _xpAnimationStart;
    engine::Ref<engine::Node> _scoreAnimationStart;

    bool _attackBlocked = false;
    bool _wasLevelUp = false;
    bool _isPerformingAttack = false;
    /// Until they are collected.
    bool _hasRewards = false;
    HeldValues _held;
    game::model::PlayerGender _playerGender = game::model::PlayerGender::Male;
};

}  // namespace client
