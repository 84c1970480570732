#include "client/tutorial/TutorialGuildMasterMessage.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "engine/motion/tween/Tweens.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

namespace {

constexpr float TEXT_FADE_SECONDS = 1;

}  // namespace

void TutorialGuildMasterMessage::Describe(engine::Descriptor<TutorialGuildMasterMessage>& d) {
    using M = TutorialGuildMasterMessage;
    d.RequiredFields<&M::_switch, &M::_darkSwitch, &M::_guildMaster, &M::_label, &M::_dialogueButtonSwitch,
                     &M::_closeButtonSwitch>();
    d.Methods<&M::Disable>();
}

void TutorialGuildMasterMessage::Show(const TutorialGuildMasterMessageConfig& config) {
    _switch->SetState(true);
    _dialogueButtonSwitch->SetState(false);
    _closeButtonSwitch->SetState(false);
    _darkSwitch->SetState(config.showDark);
    ShowGuildMaster(config.guildMasterEmotion);

    _fade.Kill();
    _label->SetText(TextOf(config));
    _label->SetAlpha(0);
    _fade = engine::tween::Alpha(*_label, 1, TEXT_FADE_SECONDS);
    _fade.SetRealTime();
    _fade.OnComplete(this, [this, hasDialogue = config.showDialogueButton, closes = config.showCloseButton] {
        _dialogueButtonSwitch->SetState(hasDialogue);
        _closeButtonSwitch->SetState(closes);
    });
}

void TutorialGuildMasterMessage::Disable() {
    _switch->SetState(false);
}

void TutorialGuildMasterMessage::OnEnable() {
    GameServices::AddService<TutorialGuildMasterMessage>(this);
}

void TutorialGuildMasterMessage::OnDisable() {
    GameServices::RemoveService<TutorialGuildMasterMessage>();
}

void TutorialGuildMasterMessage::ShowGuildMaster(AvatarEmotion emotion) {
    const auto guild =
        FindGuild(GameServices::Data(&game::model::Root::player, &game::model::Player::guildId));
    const auto master = guild && guild->members ? guild->members->GetGuildMaster() : nullptr;
    if (master)
        _guildMaster->Setup(master->skin, master->mount, master->id);
    else
        _guildMaster->Setup(nullptr, nullptr, 0);
    _guildMaster->SetupEmotion(emotion);
}

std::string TutorialGuildMasterMessage::TextOf(const TutorialGuildMasterMessageConfig& config) {
    auto* const localization = GameServices::Localization();
    std::string text;
    const bool isTranslated =
        !config.tag.empty() && localization && localization->TryTranslate(text, config.tag);
    return isTranslated ? text : config.msg;
}

}  // namespace client
