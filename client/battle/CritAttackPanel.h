#pragma once

#include "client/banners/GuildBanner.h"
#include "client/battle/CritAttackPanelBase.h"
#include "client/heroes/UserAvatar.h"
#include "engine/canvas/Label.h"
#include "framework/services/audio/PlayAudio.h"

namespace game::model {
class Battle;
}  // namespace game::model

namespace client {

/// The panel for a critical attack on another player, or on a dummy in a training. The opponent hides behind
/// shields, which may be fake.
class CritAttackPanel final : public CritAttackPanelBase {
public:
    static void Describe(engine::Descriptor<CritAttackPanel>& d);

    PanelType Type() const override { return PanelType::CritAttack; }

    void Attack(std::int32_t index) override;
    void ShareInfo();

    /// Makes the opponent react to the blow. Called by the panel's clip when the blow lands.
    void PerformingAttack();
    void TriggerAttack() override;
    void ShowResult();
    /// Called by the panel's clip when the result is completely visible.
    void ResultShown();

    /// Hides the panel's usual hint, because the tutorial explains the attack itself.
    void SetIsTutorialBool();
    /// For tutorials: `action` is called once, when the result is completely visible.
    void ShowResultAction(std::function<void()> action) { _showResultAction = std::move(action); }

private:
    struct Sounds {
        static void Describe(engine::Descriptor<Sounds>& d);
        void Play(game::model::PlayerGender gender) const;

        engine::Ref<framework::PlayAudio> attack;
        engine::Ref<framework::PlayAudio> male;
        engine::Ref<framework::PlayAudio> female;
        /// Played when the result appears.
        engine::Ref<framework::PlayAudio> panel;
    };

    void Setup(const CritAttackConfig& config) override;
    void Update() override;

    void SetupOpponent(std::int64_t id);
    void SetupGuild(const game::model::Battle* battle);
    const Sounds& CurrentSounds() const { return AttackBlocked() ? _blockedSounds : _successSounds; }

    engine::Ref<engine::Animator> _enemyAnimator;
    engine::Ref<engine::Animator> _enemyOnResultAnimator;
    /// The shields that the player can pick. Once the player has picked one, state 1 marks the real ones.
    std::vector<engine::Ref<framework::MultiSwitch>> _shieldsOnHero;
    /// The opponent's shields in the result. 1 means that the opponent still has the shield.
    std::vector<engine::Ref<framework::MultiSwitch>> _shields;
    engine::Ref<GuildBanner> _enemyGuild;
    engine::Ref<UserAvatar> _enemyAvatar;
    engine::Ref<UserAvatar> _enemyAvatar2;
    engine::Ref<engine::Label> _enemyName;
    engine::Ref<engine::Label> _enemyName2;
    engine::Ref<engine::Label> _enemyGuildName;
    engine::Ref<HeroRenderer> _enemyHero;
    engine::Ref<HeroRenderer> _enemyOnResultHero;
    Sounds _successSounds;
    Sounds _blockedSounds;
    engine::Ref<framework::MultiSwitch> _shareInfoSwitch;

    std::int64_t _battleId = 0;
    std::int32_t _lineNo = 0;
    std::int32_t _shieldsCountAfterAttack = 0;
    std::string _opponentName;
    std::function<void()> _showResultAction;
};

}  // namespace client
