#include "client/friends/FriendCodePanel.h"

#include "client/core/GameServices.h"
#include "client/notices/ErrorNotifier.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/text/TextCharacters.h"
#include "framework/core/Bind.h"
#include "framework/core/Logger.h"
#include "framework/core/StringExtensions.h"
#include "game/actions/Gameplay.h"
#include "game/model/Invitations.h"
#include "game/model/Root.h"

namespace client {
namespace {

/// States of the button.
enum { READY, SENDING, NO_CODE };

std::int32_t AnswerNumber() {
    const auto* const status = GameServices::Data(&game::model::Root::friendCodeStatus);
    return status ? status->UpdateNumber() : 0;
}

}  // namespace

void FriendCodePanel::Describe(engine::Descriptor<FriendCodePanel>& d) {
    using Panel = FriendCodePanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_input, &Panel::_sendingSwitch, &Panel::_claimedSwitch, &Panel::_rewardOrigin>();
    d.Fields<&Panel::_minChars, &Panel::_maxChars>();
    d.Methods<&Panel::Send, &Panel::Paste, &Panel::OnCodeChanged>();
}

void FriendCodePanel::Send() {
    // The keyboard's Enter isn't locked with the button.
    if (_sendingSwitch->State() == SENDING) return;
    auto* const game = GameServices::Gameplay();
    if (!HasCode() || !game) {
        if (auto* const log = framework::Services::Log()) log->Warning("invalid friend code");
        return;
    }
    _sendingSwitch->SetState(SENDING);
    // An earlier answer stays in the data: only one that has come since counts. A refusal has told its
    // reason.
    const auto answer = [this, before = AnswerNumber()](bool success) {
        if (AnswerNumber() == before) return LetSend();
        const auto* const status = GameServices::Data(&game::model::Root::friendCodeStatus);
        OnAnswer(success && status && status->IsCorrect());
    };
    game->socialActions.SendFriendCode(
        Code(), game->Await(framework::Bind(this, answer), framework::Bind<&FriendCodePanel::LetSend>(this)));
}

void FriendCodePanel::Paste() {
    const std::string text = _input->Text() + GetEngine().Get<engine::Display>().ClipboardText();
    // The longest code leaves no room for what was copied along with it.
    _input->SetText(std::string(framework::StringExtensions::Trim(text)));
}

void FriendCodePanel::OnCodeChanged() {
    if (_sendingSwitch->State() != SENDING) LetSend();
}

void FriendCodePanel::OnEnable() {
    LetSend();
    _claimedSwitch->SetState(0);
}

void FriendCodePanel::OnDisable() {
    // Whoever leaves early has the reward all the same.
    if (_reward) _input->SetText("");
    _reward = {};
}

std::string_view FriendCodePanel::Code() const {
    return framework::StringExtensions::Trim(_input->Text());
}

bool FriendCodePanel::HasCode() const {
    const int length = engine::CountCharacters(Code());
    return length >= _minChars && length <= _maxChars;
}

void FriendCodePanel::LetSend() {
    _sendingSwitch->SetState(HasCode() ? READY : NO_CODE);
}

void FriendCodePanel::OnAnswer(bool isOk) {
    if (!IsActiveAndEnabled()) return;
    if (isOk) {
        _reward = HeldValues(AnswerNumber(), {PlayerValue::Energy});
        _claimedSwitch->SetState(1);
        StartRoutine(Celebrate());
        return;
    }
    const auto* const status = GameServices::Data(&game::model::Root::friendCodeStatus);
    ErrorNotifier::ShowAlertTranslated("error: " + (status ? status->Error().value_or("") : ""));
    LetSend();
}

engine::Routine FriendCodePanel::Celebrate() {
    co_await engine::Seconds(1);
    _input->SetText("");
    _claimedSwitch->SetState(0);
    LetSend();
    _reward.Release({PlayerValue::Energy}, *_rewardOrigin);
    _reward = {};
}

}  // namespace client
