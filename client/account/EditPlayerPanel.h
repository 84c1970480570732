#pragma once

#include "client/account/NamePanel.h"
#include "client/heroes/UserAvatar.h"

namespace client {

/// The player's picture and name. The picture may come from Facebook. A changed name is sent when the panel
/// closes, and the server decides.
class EditPlayerPanel final : public NamePanel {
public:
    static void Describe(engine::Descriptor<EditPlayerPanel>& d);

    PanelType Type() const override { return PanelType::EditPlayer; }

    void EditName();
    void OnInputFieldFocus();
    void UploadFacebookAvatar();
    void ToggleFacebookInfo();
    void Close() override;

private:
    void OnEnable() override;
    /// Null when there is none.
    void UploadAvatar(const engine::Pixels* picture);

    engine::Ref<engine::Label> _playerName;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<framework::MultiSwitch> _inputFocusedSwitch;
    engine::Ref<framework::MultiSwitch> _uploadingSwitch;
    engine::Ref<framework::MultiSwitch> _facebookSwitch;
    engine::Ref<framework::MultiSwitch> _facebookInfoSwitch;
};

}  // namespace client
