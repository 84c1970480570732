#include "client/account/NamePanel.h"

#include "client/core/GameServices.h"
#include "engine/render/text/TextCharacters.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

void NamePanel::Describe(engine::Descriptor<NamePanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&NamePanel::_inputField, &NamePanel::_characterLimitText, &NamePanel::_nameAvailable,
                     &NamePanel::_button, &NamePanel::_errorMessage>();
    d.Methods<&NamePanel::CheckInputName>();
}

void NamePanel::CheckInputName(std::string value) {
    ShowLength();
    _lastCheckedName = value;
    const bool isOwn = !value.empty() && value == OwnName();
    _button->SetState(isOwn);
    _nameAvailable->SetState(true);
    auto* const game = GameServices::Gameplay();
    if (isOwn || !game) return;
    // Don't check a name that the player has changed in the meantime.
    const auto check = [this, game, value](const game::ResultCallback& onAnswer) {
        if (!IsActiveAndEnabled() || value != _inputField->Text()) return;
        _requestedName = value;
        // Clear the previous result: if the name is available, the server may not send a new one.
        if (auto* const former = GameServices::Writable(&game::model::Root::checkName)) former->Clear();
        game->playerActions.CheckPlayerName(value, onAnswer);
    };
    // Even if the check has failed, enable the button, so that the player can try the name.
    const auto show = [this](bool) { ShowAnswer(); };
    game->backgroundRequests.Add(framework::Bind(this, check), framework::Bind(this, show));
}

std::string NamePanel::OwnName() {
    return GameServices::Data(&game::model::Root::player, &game::model::Player::name).value_or("");
}

void NamePanel::SendName(std::function<void(bool)> onFinish) const {
    auto* const game = GameServices::Gameplay();
    const std::string name = _inputField->Text();
    if (!game || name.empty()) return;
    const auto reportWhetherOwn = [onFinish, name] {
        if (onFinish) onFinish(name == OwnName());
    };
    if (name == OwnName()) return reportWhetherOwn();
    game->playerActions.ChangePlayerName(name, game->Await(onFinish, reportWhetherOwn));
}

void NamePanel::ForgetName() {
    _lastCheckedName.clear();
    _inputField->SetTextWithoutNotify("");
    ShowLength();
}

void NamePanel::ShowLength() {
    _characterLimitText->SetText(engine::CountCharacters(_inputField->Text()), _inputField->CharacterLimit());
}

void NamePanel::ShowAnswer() {
    // Ignore the result if the player has changed the name since the request.
    if (_requestedName != _inputField->Text() || _requestedName.empty()) return;
    const auto* const answer = GameServices::Data(&game::model::Root::checkName);
    const std::string problem = answer ? answer->Value().value_or("") : "";
    _errorMessage->SetText(problem);
    _nameAvailable->SetState(problem.empty());
    _button->SetState(problem.empty());
}

}  // namespace client
