#pragma once

#include "client/account/NamePanel.h"
#include "client/heroes/UserAvatar.h"

namespace client {

/// The player's picture and name. A changed name is sent when the panel closes, and the server decides.
class EditPlayerPanel final : public NamePanel {
public:
    static void Describe(engine::Descriptor<EditPlayerPanel>& d);

    PanelType Type() const override { return PanelType::EditPlayer; }

    void EditName();
    void OnInputFieldFocus();
    void Close() override;

private:
    void OnEnable() override;
    std::string OwnName() const override { return _currentName; }

    engine::Ref<engine::Label> _playerName;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<framework::MultiSwitch> _inputFocusedSwitch;
    std::string _currentName;
};

}  // namespace client
