#pragma once

#include "client/core/GamePanel.h"
#include "client/heroes/UserAvatar.h"
#include "engine/canvas/Toggle.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Switches music and sounds on and off, and offers help. Leads to the panels for the player's name, the
/// language and the account.
class SettingsPanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<SettingsPanel>& d);

    PanelType Type() const override { return PanelType::Settings; }

    void MusicValueChanged();
    void SoundValueChanged();
    void SendSupportMail();
    void Open(PanelType panel);

private:
    void OnEnable() override;

    engine::Ref<engine::Toggle> _musicToggle;
    engine::Ref<engine::Toggle> _soundToggle;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<framework::TextSetter> _userId;
};

}  // namespace client
