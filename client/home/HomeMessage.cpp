/*
 * Stages one home message at a time. `Show` replaces the current one, sets the switches and the
 * speakers, and opens the bubble at once or after the hero has run in. A message ends in
 * `Disable`, either directly or after `DisableWithAnimation` has started the closing clip and
 * `OnMessageClosed` has reported its end. `_config` is null while there is no message, and
 * `_closing` is set while the bubble closes. Changes of the guild or the language redraw the
 * people or the text without restarting the message.
 */
#include "client/home/HomeMessage.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/core/TranslateOr.h"
#include "client/heroes/HeroLooks.h"
#include "engine/core/Node.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/core/Bind.h"
#include "game/model/Events.h"
#include "game/model/Guilds.h"
#include "game/model/ItemConfigs.h"
#include "game/model/Player.h"
#include "game/model/PlayerSkin.h"
#include "game/model/Root.h"

namespace client {
namespace {

constexpr engine::NameHash CLOSE("close");
// The bubble of an animated message opens after 2 + 0.75 = 2.75 seconds.
constexpr float RUN_SECONDS = 2;
constexpr float PAUSE_AFTER_RUN = 0.75f;
constexpr float FADE_SECONDS = 1;
/// How far outside the screen the hero starts running, in canvas units.
constexpr float START_DISTANCE = 100;
/// A message without words. An open bubble shows it without a sound.
constexpr std::string_view NOTHING = "...";

}  // namespace

void HomeMessage::Describe(engine::Descriptor<HomeMessage>& d) {
    using M = HomeMessage;
    d.RequiredFields<&M::_switch, &M::_messageSwitch, &M::_claimButtonSwitch, &M::_dialogueButtonSwitch,
                     &M::_tapToContinueSwitch, &M::_rewardTypeSwitch, &M::_cloudFlipSwitch, &M::_rewardValue,
                     &M::_skin, &M::_ourHeroRectTransform, &M::_endHeroPosition, &M::_label, &M::_voice,
                     &M::_messageAnimator, &M::_smellAnimator, &M::_guildMasterTransform, &M::_backpackSwitch,
                     &M::_seasonPassBannerSwitch, &M::_homePopupsEnabledSwitch, &M::_iconsSwitch,
                     &M::_updateHeroSkinEnabledSwitch, &M::_guildMaster, &M::_ourHero, &M::_ourDrovikan,
                     &M::_drovikMaster>();
    d.Methods<&M::OnClickButton, &M::OnWindClosed, &M::OnMessageClosed, &M::Speak>();
}

void HomeMessage::Show(const std::string& key, std::shared_ptr<HomeMessageConfig> config,
                       std::function<void()> onDisable) {
    // A null config leaves the current message untouched.
    if (!config) return;
    StopMotion();
    // Open a new bubble for another message, or if the old bubble is closing.
    if (_closing || key != _key) {
        // State 0 closes the bubble, so that `OpenBubble` opens it anew. Clearing `_spoken` lets
        // the voice play even if the new message has the same text.
        _messageSwitch->SetState(0);
        _spoken.clear();
    }
    // The voice is only needed if the bubble is already open: a bubble that opens plays its own sound.
    const bool isOpen = _voice->IsActiveAndEnabled();
    _key = key;
    _config = std::move(config);
    _onDisable = std::move(onDisable);
    _closing = false;
    _switch->SetState(1);
    ShowParts();
    ShowSmell();
    ScheduleEnd();
    // The button returns in `OpenBubble` or at the end of the text's fade, if the config asks for
    // it.
    _dialogueButtonSwitch->SetState(0);
    ShowPeople();
    if (_config->animate) {
        Animate();
    } else {
        StandStill();
        OpenBubble();
    }
    // This must follow `ShowPeople`, which finds out whether a bot speaks and thereby which tag
    // applies.
    ShowText();
    // This compares the new text, so it must follow `ShowText`. An update under the same key with
    // unchanged text stays silent.
    if (isOpen && _label->Text() != NOTHING) Speak();
    FadeTextIn();
    game::model::RaiseEvent<game::model::HomeMessageKeyChangesEventData>(_key);
}

void HomeMessage::Disable() {
    StopMotion();
    _backpackSwitch->SetState(0);
    _seasonPassBannerSwitch->SetState(1);
    _homePopupsEnabledSwitch->SetState(1);
    _iconsSwitch->SetState(1);
    _claimButtonSwitch->SetState(0);
    _dialogueButtonSwitch->SetState(0);
    OnWindClosed();
    _messageSwitch->SetState(0);
    _tapToContinueSwitch->SetState(0);
    _updateHeroSkinEnabledSwitch->SetState(1);
    // The hero takes its resting emotion from `_config`, so this must come before the config is
    // cleared.
    StandStill();
    // The message is cleared before the event and the callback, so that both find none, and so
    // that a config found afterwards can only belong to a new message.
    _key.clear();
    _config = nullptr;
    _closing = false;
    game::model::RaiseEvent<game::model::HomeMessageKeyChangesEventData>("");
    // Copy the callback, because it may show the next message, which replaces `_onDisable`.
    if (const auto onDisable = _onDisable) onDisable();
    // If the callback has shown another message, the heroes stay on screen.
    if (!_config) _switch->SetState(0);
}

void HomeMessage::DisableWithAnimation() {
    // An inactive bubble can't play the closing animation, so end the message now.
    if (!_messageAnimator->IsInitialized()) return Disable();
    _messageAnimator->SetTrigger(CLOSE);
    // Until the clip ends, clicks are ignored. If `Show` is called meanwhile, it resets this flag
    // and the new message stays.
    _closing = true;
}

void HomeMessage::OnEvent(const game::model::Guilds&) {
    const auto leader = FindMyGuildMaster();
    // While the guild master's look is missing, `_leaderId` is 0, so the update that brings the
    // look isn't skipped as unchanged.
    if (!_config || !leader || (leader->id == _leaderId && MyId() == _playerId)) return;
    // The same text is new if somebody else says it, or if it's for another player.
    if (_leaderId != 0) _spoken.clear();
    ShowPeople();
    ShowText();
}

void HomeMessage::OnDisable() {
    // A hidden bubble can't finish its closing clip, so a closing message ends here. One without
    // `disableOnPanelClose` is kept for the player's return.
    if (_closing || !_config || _config->disableOnPanelClose) Disable();
}

void HomeMessage::OnClickButton() {
    if (_closing) return;
    // This copy keeps the config and its callback alive while the callback runs, even if that
    // replaces `_config`.
    const auto config = _config;
    if (config && config->onButtonClicked) config->onButtonClicked();
    // The button's action may have shown another message, which must stay.
    if (_config == config && (!config || config->disableOnButton)) DisableWithAnimation();
}

void HomeMessage::OnWindClosed() {
    _smellAnimator->Owner().SetActive(false);
}

void HomeMessage::OnMessageClosed() {
    // The clip's report is ignored if another message has taken over since the closing began.
    if (_closing) Disable();
}

void HomeMessage::Speak() {
    if (_label->Text() == _spoken) return;
    _spoken = _label->Text();
    _voice->Play();
}

void HomeMessage::ShowParts() {
    _backpackSwitch->SetState(_config->showBackpack);
    _seasonPassBannerSwitch->SetState(_config->showSeasonPassBanner);
    _homePopupsEnabledSwitch->SetState(!_config->blockHomePopups);
    _iconsSwitch->SetState(_config->showHomeIcons);
    _claimButtonSwitch->SetState(_config->showClaimButton);
    _rewardValue->SetText(_config->rewardAmount);
    _rewardTypeSwitch->SetState(_config->rewardType);
    const game::model::SkinItemConfig skin(_config->skinId, 1);
    _skin->Setup(&skin);
    _tapToContinueSwitch->SetState(_config->showTapToContinue);
    _updateHeroSkinEnabledSwitch->SetState(!_config->animate);
}

void HomeMessage::ShowSmell() {
    engine::Node& smell = _smellAnimator->Owner();
    if (_config->showSmell) {
        // Switching the node off and on restarts the clouds if they are already visible.
        smell.SetActive(false);
        smell.SetActive(true);
    } else if (smell.IsActive()) {
        _smellAnimator->SetTrigger(CLOSE);
    }
}

void HomeMessage::ScheduleEnd() {
    // An end time of 0 means that the message stays until something else ends it.
    if (_config->endTimestamp > 0)
        _end = GameServices::CallAt(_config->endTimestamp,
                                    framework::Bind<&HomeMessage::DisableWithAnimation>(this));
}

void HomeMessage::ShowPeople() {
    const std::int64_t id = _playerId = MyId();
    const auto guild = FindGuild(MyGuildId());
    const bool amIMaster = AmIGuildMaster();
    Member master = FindMyGuildMaster();
    _leaderId = master && master->skin ? master->id : 0;
    // A player who is the guild master is addressed by another member instead. `_leaderId` is set
    // before this, because it has to follow the real guild master and not the substitute.
    if (amIMaster) master = guild->members->GetTheBestMember(true, id);
    // Bots have negative ids. `ShowText` uses this to prefer `tagIfDummyGm`.
    _isMasterBot = master && master->id < 0;

    // If the player is the guild master and the guild has no other members, only the player can speak.
    const bool isFlipped = amIMaster && (_config->flipCloudIfGm || !master);
    // Hide a speaker whose look isn't known, as the figure would show somebody else.
    const bool isUnknown = !isFlipped && _config->showGuildMaster && !(master && master->skin);
    // State 1 makes the player's hero the speaker, and 2 is for a speaker who can't be drawn yet.
    // For example, a guild master without other members gets 1 even if `flipCloudIfGm` is false.
    _cloudFlipSwitch->SetState(isUnknown ? 2 : isFlipped);
    _guildMaster->Owner().SetActive(!isFlipped && !isUnknown && _config->showGuildMaster);
    _guildMaster->Setup(master);
    if (auto* const looks = GameServices::GetService<HeroLooks>()) {
        const std::int64_t now = GameServices::GetCurrentTimestamp();
        _ourHero->Setup(looks->GetSkin(id), _config->animate ? nullptr : looks->GetMount(id, now), id);
    }
    TheDrovikSetup(GameServices::Data(&game::model::Root::player), master.get());
}

void HomeMessage::TheDrovikSetup(const game::model::Player* player,
                                 const game::model::GuildMember* drovikMaster) {
    constexpr auto CONTEXT = DrovikanRendererInstance::RenderContext::GeneralView;
    // A look that is still missing leaves its renderer untouched.
    if (player && player->skin) _ourDrovikan->Setup(*player->skin, CONTEXT);
    if (drovikMaster && drovikMaster->skin) _drovikMaster->Setup(*drovikMaster->skin, CONTEXT);
}

void HomeMessage::ShowText() {
    // The language can change while there is no message.
    if (!_config) return;
    const std::string& tag =
        _isMasterBot && !_config->tagIfDummyGm.empty() ? _config->tagIfDummyGm : _config->tag;
    _label->SetText(TranslateOr(tag, _config->msg));
}

void HomeMessage::FadeTextIn() {
    _label->SetAlpha(_config->animateText ? 0.0f : 1.0f);
    if (!_config->animateText) return;
    _fade = engine::tween::Alpha(*_label, 1, FADE_SECONDS);
    _fade.OnComplete(this, [this] {
        // In an animated message the text has faded in after 1 second, while the hero still runs
        // for another. The button must wait for the bubble there, so `OpenBubble` shows it.
        if (_config && !_config->animate) _dialogueButtonSwitch->SetState(_config->showDialogueButton);
    });
}

void HomeMessage::Animate() {
    // The bubble must also close if the same key is shown again, because the hero first has to
    // arrive.
    _messageSwitch->SetState(0);
    const engine::Vec2 end = _endHeroPosition->AnchoredPosition();
    const float halfScreen = _ourHeroRectTransform->Parent()->Size().x / 2;
    // With a parent 1000 units wide, x starts at -500 - 100 = -600.
    _ourHeroRectTransform->SetAnchoredPosition({-halfScreen - START_DISTANCE, end.y});
    _ourHero->Run(true);
    _ourHero->SetupEmotion(_config->ourHeroEmotionWhileAnimation);
    _guildMaster->SetupEmotion(_config->guildMasterEmotionWhileAnimation);
    _move = engine::tween::AnchoredPosition(*_ourHeroRectTransform, end, RUN_SECONDS);
    // If the movement slowed down, the hero would run on the spot at the end.
    _move.SetEase(engine::Ease::Linear);
    _move.OnComplete(this, [this] { OnArrived(); });
}

void HomeMessage::OnArrived() {
    StandStill();
    if (auto* const runner = GameServices::CoroutineRunner())
        _arrival =
            runner->ScheduleWithSeconds(framework::Bind<&HomeMessage::OpenBubble>(this), PAUSE_AFTER_RUN);
}

void HomeMessage::OpenBubble() {
    // `_config` must still be set here. That holds for the delayed call as well, because `Disable`
    // cancels it before clearing the config.
    _guildMaster->SetupEmotion(_config->guildMasterEmotion);
    _messageSwitch->SetState(1);
    _dialogueButtonSwitch->SetState(_config->showDialogueButton);
}

void HomeMessage::StandStill() {
    // The hero jumps to its place if the run was cut short. The movement must have ended by then,
    // or it would carry the hero away again.
    _ourHeroRectTransform->SetAnchoredPosition(_endHeroPosition->AnchoredPosition());
    _ourHero->Run(false);
    if (_config) _ourHero->SetupEmotion(_config->ourHeroEmotion);
}

// `Show` and `Disable` call this before they touch `_config`, because a leftover callback would
// otherwise act on the next message or on none.
void HomeMessage::StopMotion() {
    _move.Kill();
    _fade.Kill();
    StopRoutine(_end);
    StopRoutine(_arrival);
}

}  // namespace client
