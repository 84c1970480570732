#include "client/account/EditPlayerPanel.h"

#include "client/core/GameServices.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Player;
using game::model::Root;

void EditPlayerPanel::Describe(engine::Descriptor<EditPlayerPanel>& d) {
    d.Base<NamePanel>();
    d.RequiredFields<&EditPlayerPanel::_playerName, &EditPlayerPanel::_avatar,
                     &EditPlayerPanel::_inputFocusedSwitch>();
    d.Methods<&EditPlayerPanel::EditName, &EditPlayerPanel::OnInputFieldFocus>();
}

void EditPlayerPanel::EditName() {
    _inputFocusedSwitch->SetState(true);
    Input().SetInteractable(true);
    Input().ActivateInputField();
}

void EditPlayerPanel::OnInputFieldFocus() {
    if (!Input().Text().empty()) return;
    Input().SetText(_currentName);
    Input().SetStringPosition(_currentName.size());
}

void EditPlayerPanel::Close() {
    if (!LastCheckedName().empty() && LastCheckedName() != _currentName) SendName({});
    NamePanel::Close();
}

void EditPlayerPanel::OnEnable() {
    ShowLength();
    _currentName = GameServices::Data(&Root::player, &Player::name).value_or("");
    _playerName->SetText(_currentName);
    _avatar->Setup(GameServices::Data(&Root::player, &Player::id), {.level = false, .levelUpdates = false});
    Input().SetInteractable(false);
    _inputFocusedSwitch->SetState(false);
}

}  // namespace client
