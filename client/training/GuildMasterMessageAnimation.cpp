/*
 * Shows the guild master's messages in one of two ways, which both end in Speak. With `animate`,
 * the bubble stays closed while the guild master runs in, and Speak follows after a pause;
 * otherwise the figure is put at the end position and speaks at once. The config is kept as a
 * member because Speak and a change of language read it later.
 */
#include "client/training/GuildMasterMessageAnimation.h"

#include "client/battle/Trainings.h"
#include "client/core/GameServices.h"
#include "client/core/TranslateOr.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/core/Bind.h"
#include "game/model/Guilds.h"
#include "game/model/Skins.h"

namespace client {

namespace {

constexpr float RUN_SECONDS = 1;
// Counted from the end of the run, so the bubble of an animated message opens about 1 + 0.75 =
// 1.75 seconds after Show.
constexpr float PAUSE_AFTER_RUN = 0.75f;
constexpr float FADE_SECONDS = 1;

}  // namespace

void GuildMasterMessageAnimation::Describe(engine::Descriptor<GuildMasterMessageAnimation>& d) {
    using M = GuildMasterMessageAnimation;
    d.RequiredFields<&M::_messageSwitch, &M::_dialogueButtonSwitch, &M::_tapToContinueSwitch,
                     &M::_guildMaster, &M::_guildMasterRect, &M::_label, &M::_voice, &M::_startPosition,
                     &M::_endPosition>();
}

void GuildMasterMessageAnimation::Show(const GuildMasterMessageConfig& config) {
    // Without this, a Speak still scheduled for the previous message could open the bubble while
    // the guild master is running in for the new one.
    StopMotion();
    _config = config;
    _guildMaster->Setup(Trainings::GetGuildMaster());
    ShowText();
    _tapToContinueSwitch->SetState(_config.showTapToContinue);
    if (_config.animate) {
        _messageSwitch->SetState(false);
        Animate();
    } else {
        // A run that was cut short may have left the figure halfway and still running, so both the
        // position and the running state are set.
        _guildMasterRect->SetAnchoredPosition(_endPosition->AnchoredPosition());
        _guildMaster->Run(false);
        Speak();
    }
    FadeTextIn();
}

void GuildMasterMessageAnimation::Disable() {
    StopMotion();
    _messageSwitch->SetState(false);
}

void GuildMasterMessageAnimation::StopMotion() {
    // Keeps the button hidden until Speak, which shows it if the config asks for it.
    _dialogueButtonSwitch->SetState(false);
    _labelFadeAnimation.Kill();
    _heroAnimation.Kill();
    StopRoutine(_animationCoroutine);
}

void GuildMasterMessageAnimation::ChangeEmotion(AvatarEmotion emotion) {
    _guildMaster->SetupEmotion(emotion);
}

void GuildMasterMessageAnimation::OnEnable() {
    GameServices::AddService<GuildMasterMessageAnimation>(this);
    Listen(this);
}

void GuildMasterMessageAnimation::OnDisable() {
    StopListening(this);
    Disable();
    // Another instance may have registered itself in the meantime, and its registration has to
    // stay.
    if (GameServices::GetService<GuildMasterMessageAnimation>() == this)
        GameServices::RemoveService<GuildMasterMessageAnimation>();
}

void GuildMasterMessageAnimation::Animate() {
    ChangeEmotion(AvatarEmotion::Normal);
    _guildMasterRect->SetAnchoredPosition(_startPosition->AnchoredPosition());
    _guildMaster->Run(true);
    _heroAnimation =
        engine::tween::AnchoredPosition(*_guildMasterRect, _endPosition->AnchoredPosition(), RUN_SECONDS);
    _heroAnimation.OnComplete(this, [this] { OnArrived(); });
}

void GuildMasterMessageAnimation::OnArrived() {
    _guildMaster->Run(false);
    if (auto* const runner = GameServices::CoroutineRunner())
        _animationCoroutine = runner->ScheduleWithSeconds(
            framework::Bind<&GuildMasterMessageAnimation::Speak>(this), PAUSE_AFTER_RUN);
}

void GuildMasterMessageAnimation::Speak() {
    ChangeEmotion(_config.guildMasterEmotion);
    _messageSwitch->SetState(true);
    _voice->Play();
    _dialogueButtonSwitch->SetState(_config.showDialogueButton);
}

void GuildMasterMessageAnimation::FadeTextIn() {
    // Show the text at once if an explanation has paused the game.
    _label->SetAlpha(GetEngine().GetClock().TimeScale() == 1 ? 0.0f : 1.0f);
    // At a time scale of 1, the alpha goes from 0 to 1. Otherwise it's already 1, and the tween
    // changes nothing.
    _labelFadeAnimation = engine::tween::Alpha(*_label, 1, FADE_SECONDS);
    _labelFadeAnimation.SetRealTime();
}

// Works from the stored config, so a change of language replaces the text without restarting the
// run or the voice.
void GuildMasterMessageAnimation::ShowText() {
    _label->SetText(TranslateOr(_config.tag, _config.msg));
}

}  // namespace client
