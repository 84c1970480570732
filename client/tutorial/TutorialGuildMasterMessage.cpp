#include "client/tutorial/TutorialGuildMasterMessage.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/TranslateOr.h"
#include "engine/motion/tween/Tweens.h"
#include "game/model/Guilds.h"

namespace client {

namespace {

constexpr float TEXT_FADE_SECONDS = 1;
/// How long the message fades out. It still blocks taps during that time, so that the second half of a double
/// tap doesn't reach what is below.
constexpr float LEAVING_SECONDS = 0.3f;

}  // namespace

void TutorialGuildMasterMessage::Describe(engine::Descriptor<TutorialGuildMasterMessage>& d) {
    using M = TutorialGuildMasterMessage;
    d.RequiredFields<&M::_switch, &M::_view, &M::_darkSwitch, &M::_guildMaster, &M::_label, &M::_voice,
                     &M::_dialogueButtonSwitch, &M::_closeButtonSwitch>();
    d.Methods<&M::Disable>();
}

void TutorialGuildMasterMessage::Show(const TutorialGuildMasterMessageConfig& config) {
    // If the message isn't on screen yet, the voice is played when it appears.
    if (_voice->IsActiveAndEnabled()) _voice->Play();
    _leaving.Kill();
    _view->SetAlpha(1);
    _switch->SetState(true);
    _dialogueButtonSwitch->SetState(false);
    _closeButtonSwitch->SetState(false);
    _darkSwitch->SetState(config.showDark);
    _guildMaster->Setup(FindMyGuildMaster());
    _guildMaster->SetupEmotion(config.guildMasterEmotion);

    _fade.Kill();
    _label->SetText(TranslateOr(config.tag, config.msg));
    _label->SetAlpha(0);
    _fade = engine::tween::Alpha(*_label, 1, TEXT_FADE_SECONDS);
    _fade.SetRealTime();
    _fade.OnComplete(this, [this, hasDialogue = config.showDialogueButton, closes = config.showCloseButton] {
        _dialogueButtonSwitch->SetState(hasDialogue);
        _closeButtonSwitch->SetState(closes);
    });
}

void TutorialGuildMasterMessage::Disable() {
    if (_leaving.IsPlaying()) return;
    _leaving = engine::tween::Alpha(*_view, 0, LEAVING_SECONDS);
    _leaving.SetRealTime();
    _leaving.OnComplete(this, [this] { _switch->SetState(false); });
}

void TutorialGuildMasterMessage::OnEnable() {
    GameServices::AddService<TutorialGuildMasterMessage>(this);
}

void TutorialGuildMasterMessage::OnDisable() {
    GameServices::RemoveService<TutorialGuildMasterMessage>();
}

}  // namespace client
