#pragma once

#include "client/account/NamePanel.h"
#include "client/heroes/UserAvatar.h"

namespace client {

/// Lets the player change their picture and name. The picture can be taken from Facebook. The button below
/// the text field calls `Close`, which sends a changed name to the server. The cross and the back key keep
/// the old name.
class EditPlayerPanel final : public NamePanel {
public:
    static void Describe(engine::Descriptor<EditPlayerPanel>& d);

    PanelType Type() const override { return PanelType::EditPlayer; }

    void EditName();
    void OnInputFieldFocus();
    void UploadFacebookAvatar();
    void ToggleFacebookInfo();
    void Close() override;
    void OnAndroidBackButton() override { ForceClose(); }

private:
    void OnEnable() override;
    /// Shows the picture that the server has.
    void ShowAvatar();
    /// `picture` may be null.
    void UploadAvatar(const engine::Pixels* picture);

    engine::Ref<engine::Label> _playerName;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<framework::MultiSwitch> _inputFocusedSwitch;
    engine::Ref<framework::MultiSwitch> _uploadingSwitch;
    engine::Ref<framework::MultiSwitch> _facebookSwitch;
    engine::Ref<framework::MultiSwitch> _facebookInfoSwitch;
};

}  // namespace client
