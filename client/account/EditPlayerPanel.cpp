/*
 * Lets the player edit their name and picture. Opening the panel locks the text field until
 * `EditName` is called, and a new name is sent only in `Close`. A picture goes from Facebook
 * through `UploadFacebookAvatar` to `UploadAvatar`, which shows it before the upload has finished
 * and goes back to the server's picture if that fails.
 */
#include "client/account/EditPlayerPanel.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/UserAvatars.h"
#include "client/notices/ErrorNotifier.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "framework/core/Bind.h"
#include "framework/core/Logger.h"
#include "framework/services/social/IFacebook.h"

namespace client {

namespace {

constexpr int AVATAR_SIDE = 256;
constexpr std::string_view NOT_SENT = "I_PICTURE_NOT_SENT";

// Returns null both without the service and without a login, so callers need only one check.
framework::IFacebook* FindFacebookAccount() {
    auto* const facebook = GameServices::GetService<framework::IFacebook>();
    return facebook && facebook->IsLoggedIn() ? facebook : nullptr;
}

}  // namespace

void EditPlayerPanel::Describe(engine::Descriptor<EditPlayerPanel>& d) {
    d.Base<NamePanel>();
    d.RequiredFields<&EditPlayerPanel::_playerName, &EditPlayerPanel::_avatar,
                     &EditPlayerPanel::_inputFocusedSwitch, &EditPlayerPanel::_uploadingSwitch,
                     &EditPlayerPanel::_facebookSwitch, &EditPlayerPanel::_facebookInfoSwitch>();
    d.Methods<&EditPlayerPanel::EditName, &EditPlayerPanel::OnInputFieldFocus,
              &EditPlayerPanel::UploadFacebookAvatar, &EditPlayerPanel::ToggleFacebookInfo>();
}

void EditPlayerPanel::EditName() {
    _inputFocusedSwitch->SetState(true);
    // `OnEnable` made the field non-interactable, so this has to come before the field is
    // activated.
    Input().SetInteractable(true);
    Input().ActivateInputField();
}

void EditPlayerPanel::OnInputFieldFocus() {
    // Text that the player has already typed is kept. Only an empty field gets the current name,
    // with the cursor at its end.
    if (!Input().Text().empty()) return;
    Input().SetText(OwnName());
    Input().SetStringPosition(OwnName().size());
}

void EditPlayerPanel::UploadFacebookAvatar() {
    auto* const facebook = FindFacebookAccount();
    // Checked again here, because the login may have ended since `OnEnable` set the switch.
    if (!facebook) return framework::Services::Log()->Warning("cannot get facebook avatar", this);
    const auto upload = [this](const std::shared_ptr<const engine::Pixels>& picture) {
        UploadAvatar(picture.get());
    };
    facebook->GetProfilePicture(framework::Bind(this, upload), framework::ProfilePictureType::Large);
}

void EditPlayerPanel::ToggleFacebookInfo() {
    // State 1 becomes 0, and any other state becomes 1.
    _facebookInfoSwitch->SetState(_facebookInfoSwitch->State() != 1);
}

void EditPlayerPanel::Close() {
    // Captures nothing of the panel, which closes right away, while the answer may come later.
    const auto finish = [](bool success) {
        if (!success) ErrorNotifier::ShowAlert("I_NAME_NOT_SENT");
    };
    if (!LastCheckedName().empty()) SendName(finish);
    NamePanel::Close();
}

void EditPlayerPanel::OnEnable() {
    // Otherwise `Close` could send a name left from the last time the panel was open.
    ForgetName();
    _playerName->SetText(OwnName());
    ShowAvatar();
    _facebookSwitch->SetState(FindFacebookAccount() != nullptr);
    _facebookInfoSwitch->SetState(false);
    Input().SetInteractable(false);
    _inputFocusedSwitch->SetState(false);
}

void EditPlayerPanel::ShowAvatar() {
    _avatar->Setup(MyId(), {.level = false, .levelUpdates = false, .countryFlag = true});
}

void EditPlayerPanel::UploadAvatar(const engine::Pixels* picture) {
    if (!picture) {
        framework::Services::Log()->Warning("avatar texture is null", this);
        return ErrorNotifier::ShowAlert(NOT_SENT);
    }
    // Only the width decides. A picture of 512 x 512 is reduced to 256 x 256, while one of 200 x
    // 200 is copied as it is and never enlarged.
    const engine::Pixels avatar =
        picture->width > AVATAR_SIDE ? engine::Resized(*picture, AVATAR_SIDE, AVATAR_SIDE) : *picture;
    _avatar->SetImage(
        engine::MakeSprite(GetEngine().Get<engine::Display>().CreateTexture(avatar, "own avatar")));
    _uploadingSwitch->SetState(true);
    const auto finish = [this](bool success) {
        _uploadingSwitch->SetState(false);
        if (success) return;
        // Remove the new picture first. Otherwise `ShowAvatar` does nothing, because the avatar already shows
        // this player.
        _avatar->Clear();
        ShowAvatar();
        ErrorNotifier::ShowAlert(NOT_SENT);
    };
    if (auto* const avatars = GameServices::GetService<UserAvatars>())
        avatars->UploadMyAvatar(&avatar, framework::Bind(this, finish));
}

}  // namespace client
