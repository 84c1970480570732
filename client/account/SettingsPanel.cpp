/*
 * Connects the toggles to the audio service in both directions, and shows the player's avatar and
 * id. `OnEnable` copies the service's state into the toggles, and the handlers write the player's
 * changes back, so the panel keeps no audio state besides the toggles. The service is looked up
 * anew for each use and may be absent. In that case, a change has no effect.
 */
#include "client/account/SettingsPanel.h"

#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/GameVersion.h"
#include "framework/services/audio/IAudioManager.h"
#include "framework/services/store/IStoreClient.h"
#include "framework/ui/MailComposer.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Player;
using game::model::Root;

void SettingsPanel::Describe(engine::Descriptor<SettingsPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&SettingsPanel::_musicToggle, &SettingsPanel::_soundToggle, &SettingsPanel::_avatar,
                     &SettingsPanel::_userId>();
    d.Methods<&SettingsPanel::MusicValueChanged, &SettingsPanel::SoundValueChanged,
              &SettingsPanel::SendSupportMail, &SettingsPanel::Open>();
}

void SettingsPanel::MusicValueChanged() {
    if (auto* const audio = GameServices::GetService<framework::IAudioManager>())
        audio->SetMusicEnabled(_musicToggle->IsOn());
}

void SettingsPanel::SoundValueChanged() {
    if (auto* const audio = GameServices::GetService<framework::IAudioManager>())
        audio->SetSoundsEffectsEnabled(_soundToggle->IsOn());
}

void SettingsPanel::SendSupportMail() {
    // An id of 0 counts as none and is left out of the mail. The country is left out if there is
    // no store service. Neither keeps the mail from being composed.
    const std::int64_t id = MyId();
    const auto* const store = GameServices::GetService<framework::IStoreClient>();
    framework::MailComposer::SendToSupport(framework::GameVersion::VersionString(),
                                           id == 0 ? std::nullopt : std::optional(std::to_string(id)),
                                           GameServices::Data(&Root::player, &Player::name),
                                           store ? std::optional(store->CountryCode()) : std::nullopt);
}

void SettingsPanel::Open(PanelType panel) {
    PanelsManager::Show(panel);
}

void SettingsPanel::OnEnable() {
    const auto* const audio = GameServices::GetService<framework::IAudioManager>();
    // With a notification, filling in the toggles could run the handlers, which would write to the
    // service while it is still being read. Without the service, both toggles are off.
    _musicToggle->SetIsOnWithoutNotify(audio && audio->MusicEnabled());
    _soundToggle->SetIsOnWithoutNotify(audio && audio->SoundsEffectsEnabled());
    const std::int64_t id = MyId();
    _avatar->Setup(id, {.level = false, .levelUpdates = false, .countryFlag = true});
    _userId->SetText(id);
}

}  // namespace client
