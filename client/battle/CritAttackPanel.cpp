/*
 * Presents a critical attack on another player or a training partner, with an outcome that is
 * fixed before the player picks a shield. `Setup` fills in the opponent, the guild and the shields
 * that are left. `Attack` reveals the shields to match the outcome and starts the main animation,
 * whose clips then call `TriggerAttack` for the strike, `PerformingAttack` for the opponent's
 * reaction and `ResultShown` at the end. The battle, the line and the shield count stored by
 * `Setup` are used again when the player shares the result.
 */
#include "client/battle/CritAttackPanel.h"

#include "client/battle/Trainings.h"
#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/HeroLooks.h"
#include "client/notices/ErrorNotifier.h"
#include "framework/ui/TutorialManager.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleLog.h"
#include "game/model/BattleMove.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Battle;
using game::model::Root;

namespace {

constexpr engine::NameHash IS_TUTORIAL("isTutorial");
constexpr engine::NameHash IS_OPPONENT_READY("isOpponentReady");

/// Returns the guild that the player's guild fights against, or 0 without a battle.
std::int64_t OtherGuild(const Battle* battle) {
    // The battle is asked for the guild on the other side, as seen from the player's own guild.
    const std::int64_t own = MyGuildId();
    return battle ? battle->Actions().GetGuild2(own, true) : 0;
}

}  // namespace

void CritAttackPanel::Sounds::Describe(engine::Descriptor<Sounds>& d) {
    d.RequiredFields<&Sounds::attack, &Sounds::male, &Sounds::female, &Sounds::panel>();
}

void CritAttackPanel::Sounds::Play(game::model::PlayerGender gender) const {
    attack->Play();
    (gender == game::model::PlayerGender::Male ? male : female)->Play();
}

void CritAttackPanel::Describe(engine::Descriptor<CritAttackPanel>& d) {
    using Panel = CritAttackPanel;
    d.Base<CritAttackPanelBase>();
    d.RequiredFields<&Panel::_enemyAnimator, &Panel::_enemyOnResultAnimator, &Panel::_shieldsOnHero,
                     &Panel::_shields, &Panel::_enemyGuild, &Panel::_enemyAvatar, &Panel::_enemyAvatar2,
                     &Panel::_enemyName, &Panel::_enemyName2, &Panel::_enemyGuildName, &Panel::_enemyHero,
                     &Panel::_enemyOnResultHero, &Panel::_successSounds, &Panel::_blockedSounds,
                     &Panel::_shareInfoSwitch>();
    d.Methods<&Panel::ShareInfo, &Panel::PerformingAttack, &Panel::ShowResult, &Panel::ResultShown>();
}

void CritAttackPanel::Setup(const CritAttackConfig& config) {
    // Must come first: it stores whether the attack is blocked, which `SetupOpponent` needs to
    // choose the emotion in the result.
    CritAttackPanelBase::Setup(config);
    const auto* const result = config.critResult.get();
    _shieldsCountAfterAttack = result ? result->opponentShieldsLeft : 0;
    // The first switches show the remaining shields. With 2 left out of 3 switches, the states are
    // 1, 1, 0.
    for (std::int32_t i = 0; i < std::ssize(_shields); ++i)
        _shields[static_cast<std::size_t>(i)]->SetState(i < _shieldsCountAfterAttack);
    // Must be set before `SetupOpponent`, which looks up the battle by this id. A config without a
    // battle becomes 0, which leads to the lookup in the trainings.
    _battleId = config.battleId.value_or(0);
    _lineNo = config.lineNo.value_or(0);
    SetupOpponent(result ? result->opponentId : 0);
    // Sharing is offered only outside tutorials, and only if the tutorial manager exists to tell.
    _shareInfoSwitch->SetState(GameServices::TutorialManager() && !GameServices::IsAnyTutorialActive());
}

void CritAttackPanel::Update() {
    // Repeated on each update because the opponent's hero loads in the background, and the
    // animator has to learn when it is ready.
    MainAnimator().SetBool(IS_OPPONENT_READY, !_enemyHero->IsLoading());
}

void CritAttackPanel::SetupOpponent(std::int64_t id) {
    const auto battle = FindBattle(_battleId);
    const auto fighter = battle ? battle->Actions().GetFighterAtRandomLine(id) : nullptr;
    HeroRenderer::Skin skin = fighter ? fighter->skin : nullptr;
    auto* const looks = GameServices::GetService<HeroLooks>();
    // The state tree has no battle for the first two trainings, so look for the opponent in the training.
    const auto* const partner = _battleId <= 0 ? Trainings::GetFighter(_battleId, id) : nullptr;
    if (partner && looks) skin = looks->GetSkin(id);
    // A partner who isn't also found as a fighter has no mount, and its heroes are set up with id
    // 0.
    const HeroRenderer::Mount mount = fighter ? fighter->mount : nullptr;
    for (const auto& hero : {_enemyHero, _enemyOnResultHero})
        hero->Setup(skin, mount, fighter ? ValueOf(fighter->id) : 0);
    _enemyHero->SetupEmotion(AvatarEmotion::Normal);
    // The result's hero already gets its final mood here, while the hero in the attack scene
    // starts out normal and changes in `PerformingAttack`.
    _enemyOnResultHero->SetupEmotion(AttackBlocked() ? AvatarEmotion::Flexing : AvatarEmotion::Crying);

    // A training partner's name wins over the fighter's. With neither, the name is empty.
    _opponentName = partner ? partner->name : fighter ? fighter->Name().value_or("") : "";
    for (const auto& label : {_enemyName, _enemyName2}) label->SetText(_opponentName);
    for (const auto& avatar : {_enemyAvatar, _enemyAvatar2}) avatar->Setup(id, {.countryFlag = true});
    SetupGuild(battle.get());
}

void CritAttackPanel::SetupGuild(const Battle* battle) {
    const auto* const guilds = GameServices::Data(&Root::guilds);
    if (!guilds) return;
    const std::int64_t id = OtherGuild(battle);
    const auto guild = guilds->GetGuild(id);
    // An unknown guild is set up as 0 and its banner is hidden, so that no banner from an earlier
    // opponent stays visible.
    _enemyGuild->Setup(guild ? id : 0);
    _enemyGuild->Owner().SetActive(guild && id > 0);
    _enemyGuildName->SetText(NameOf(guild.get()));
}

void CritAttackPanel::Attack(std::int32_t index) {
    if (IsPerformingAttack()) return;
    // Counts the real shields still to be placed on the spots that the player didn't pick.
    std::int32_t others = _shieldsCountAfterAttack;
    // The picked spot shows the outcome and doesn't use up the count. With 3 spots, 1 shield left
    // and a successful attack on index 0, the states are 0, 1, 0: index 1 takes the shield, and
    // index 2 finds the count at 0.
    for (std::int32_t i = 0; i < std::ssize(_shieldsOnHero); ++i)
        _shieldsOnHero[static_cast<std::size_t>(i)]->SetState(i == index ? AttackBlocked() : others-- > 0);
    MainAnimator().SetBool(IS_TUTORIAL, false);
    StartAttack(index);
}

void CritAttackPanel::TriggerAttack() {
    CritAttackPanelBase::TriggerAttack();
    // The opponent's animator gets the same outcome as the player's, which the base class has just
    // triggered, so both play matching halves of the blow.
    Hit(*_enemyAnimator);
}

void CritAttackPanel::PerformingAttack() {
    // The voice follows the attacking player's gender, not the opponent's.
    CurrentSounds().Play(MyGender());
    if (!AttackBlocked()) _enemyHero->GetHit(true);
    _enemyHero->SetupEmotion(AttackBlocked() ? AvatarEmotion::Happy : AvatarEmotion::Crying);
}

void CritAttackPanel::ShowResult() {
    Hit(*_enemyOnResultAnimator);
    CurrentSounds().panel->Play();
}

void CritAttackPanel::ResultShown() {
    // The action is taken out before it runs. A repeated call does nothing, and an action that
    // registers a follow-up doesn't have it wiped afterwards.
    if (const auto action = std::exchange(_showResultAction, nullptr)) action();
}

void CritAttackPanel::SetIsTutorialBool() {
    MainAnimator().SetBool(IS_TUTORIAL, true);
}

void CritAttackPanel::ShareInfo() {
    // Switched off before anything is sent, as during a tutorial, and not switched on again until
    // the next `Setup`.
    _shareInfoSwitch->SetState(0);
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    game->guildActions.ShareCritAttack(_battleId, OtherGuild(FindBattle(_battleId).get()), _lineNo,
                                       _opponentName, _shieldsCountAfterAttack);
    ErrorNotifier::ShowAlert("I_INFO_SEND_TO_GUILD_CHAT");
}

}  // namespace client
