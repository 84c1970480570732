/*
 * Fills the player's own profile and handles changes to the message. OnEnable starts listening and
 * fills the panel from the loaded player, and later Player events go through the same Setup.
 * During an edit, the input field's callbacks keep the character counter current. The end of the
 * edit hides the counter and passes the text on.
 */
#include "client/profiles/HeroPanel.h"

#include "client/core/GuildLookup.h"
#include "client/core/HeroPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "engine/render/text/TextCharacters.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Player;
using game::model::Root;

void HeroPanel::Describe(engine::Descriptor<HeroPanel>& d) {
    using Panel = HeroPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_avatar, &Panel::_userName, &Panel::_guildBanner, &Panel::_guildName,
                     &Panel::_inputField, &Panel::_characterLimitText>();
    d.Methods<&Panel::ChangeMessage, &Panel::OpenHistory, &Panel::OnMessageSelected, &Panel::OnMessageChanged,
              &Panel::OnMessageEnded>();
}

void HeroPanel::OpenHistory() {
    PanelsManager::Show(PanelType::HeroHistory, HeroHistoryPanelConfig{.heroId = MyId()});
}

void HeroPanel::OnMessageChanged(std::string text) {
    // The size of the string would be wrong here, because it counts bytes, and a character can
    // take more than one.
    _characterLimitText->SetText(engine::CountCharacters(text), _inputField->CharacterLimit());
}

void HeroPanel::OnMessageEnded(std::string text) {
    _characterLimitText->Owner().SetActive(false);
    if (auto* const game = GameServices::Gameplay()) game->playerActions.SetPlayerInfoMessage(text);
}

void HeroPanel::OnEnable() {
    Listen(this);
    // HeroPanelBadge compares new items with this time, so opening the profile removes the mark
    // for items that have arrived so far. A trophy to collect still keeps the badge.
    if (auto* const localData = GameServices::LocalData())
        localData->heroPanelSeenTs.Set(GameServices::GetCurrentTimestamp());
    Setup(GameServices::Data(&Root::player));
}

void HeroPanel::OnDisable() {
    StopListening(this);
}

// Null means that the player isn't loaded. The avatar and the guild then get the id 0, and the
// name stays empty.
void HeroPanel::Setup(const Player* player) {
    _avatar->Setup(player ? ValueOf(player->id) : 0, {.level = true, .countryFlag = true});
    const std::int64_t guildId = player ? ValueOf(player->guildId) : 0;
    _guildBanner->Setup(guildId);
    const auto guild = FindGuild(guildId);
    _guildName->SetText(NameOf(guild.get()));
    // Don't replace what the player is writing.
    if (!_inputField->IsEditing())
        _inputField->SetText(player ? ValueOf(player->infoMessage).value_or("") : "");
    _userName->SetText(player ? ValueOf(player->name).value_or("") : "");
}

}  // namespace client
