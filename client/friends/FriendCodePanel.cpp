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

/// The states of `_sendingSwitch`.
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
    // The keyboard's Enter key still works while the button is blocked.
    if (_sendingSwitch->State() == SENDING) return;
    auto* const game = GameServices::Gameplay();
    if (!HasCode() || !game) {
        if (auto* const log = framework::Services::Log()) log->Warning("invalid friend code");
        return;
    }
    _sendingSwitch->SetState(SENDING);
    // The data may still contain the answer to an earlier code, so only a new one counts. If the request was
    // refused, the player has already seen the reason.
    const auto answer = [this, before = AnswerNumber()](bool success) {
        if (AnswerNumber() == before) return UpdateSendButton();
        const auto* const status = GameServices::Data(&game::model::Root::friendCodeStatus);
        OnAnswer(success && status && status->IsCorrect());
    };
    game->socialActions.SendFriendCode(
        Code(), game->Await(framework::Bind(this, answer),
                            framework::Bind<&FriendCodePanel::UpdateSendButton>(this)));
}

void FriendCodePanel::Paste() {
    const std::string text = _input->Text() + GetEngine().Get<engine::Display>().ClipboardText();
    // Without trimming, spaces that were copied along would push the end of a long code out of the field.
    _input->SetText(std::string(framework::StringExtensions::Trim(text)));
}

void FriendCodePanel::OnCodeChanged() {
    if (_sendingSwitch->State() != SENDING) UpdateSendButton();
}

void FriendCodePanel::OnEnable() {
    UpdateSendButton();
    _claimedSwitch->SetState(0);
}

void FriendCodePanel::OnDisable() {
    // If the panel closes during the animation, clear the code here: it is used up, and the player has the
    // reward.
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

void FriendCodePanel::UpdateSendButton() {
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
    UpdateSendButton();
}

engine::Routine FriendCodePanel::Celebrate() {
    co_await engine::Seconds(1);
    _input->SetText("");
    _claimedSwitch->SetState(0);
    UpdateSendButton();
    _reward.Release({PlayerValue::Energy}, *_rewardOrigin);
    _reward = {};
}

}  // namespace client
