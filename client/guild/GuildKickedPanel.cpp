/*
 * Shows the guild that the player has lost, with a row of guilds to join instead. Enabling the
 * panel starts two independent paths. A guild search is answered through OnEvent, which fills the
 * suggestions. The lost guild is drawn from loaded data, and if that is missing, it is requested
 * and drawn again.
 */
#include "client/guild/GuildKickedPanel.h"

#include "client/core/GuildLookup.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Player;
using game::model::Root;

void GuildKickedPanel::Describe(engine::Descriptor<GuildKickedPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&GuildKickedPanel::_suggestedGuilds, &GuildKickedPanel::_heroRenderer,
                     &GuildKickedPanel::_guildName, &GuildKickedPanel::_guildBanner,
                     &GuildKickedPanel::_countryFlag, &GuildKickedPanel::_suggestions,
                     &GuildKickedPanel::_waiting>();
    d.Methods<&GuildKickedPanel::SearchGuilds>();
}

void GuildKickedPanel::SearchGuilds() {
    PanelsManager::Show(PanelType::GuildSearch,
                        GuildSearchPanelConfig{.showBottom = true, .tapToClose = true});
}

void GuildKickedPanel::RequestRefreshedData() {
    const bool isKnown = UpdateGuildInfo();
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    // The query is empty, so the country alone narrows the search, or nothing does if the country
    // is unknown. The guilds found arrive in OnEvent, not here.
    game->guildActions.GuildsSearch("", GameServices::Data(&Root::player, &Player::countryCode).value_or(""),
                                    _waiting->Until({}));
    // The panel has already been drawn without the guild; the callback fills in what was missing.
    if (!isKnown)
        game->guildActions.GetGuildInfo(GameServices::Data(&Root::player, &Player::kickedFromGuild),
                                        framework::Bind(this, [this] { UpdateGuildInfo(); }));
}

void GuildKickedPanel::OnEvent(const game::model::GuildSearchResult& result) {
    const auto* const guilds = GameServices::Data(&Root::guilds);
    const std::int32_t limit = GameServices::Data(&Root::setup, &game::model::Setup::guildMembersCount);
    // Goes through the slots, not the results. With four slots and two results, the last two slots
    // are hidden; results beyond the last slot are ignored.
    for (std::size_t i = 0; i < _suggestedGuilds.size(); ++i) {
        const bool isFound = guilds && i < result.Value().size();
        // The result holds only ids. A guild whose data isn't loaded hides its own slot, and the
        // others keep their positions.
        const auto guild = isFound ? guilds->GetGuild(result.Value()[i]) : nullptr;
        GuildSlot& slot = *_suggestedGuilds[i];
        if (guild) slot.Setup(guild, false, limit);
        slot.Owner().SetActive(guild != nullptr);
    }
    _suggestions->SetActive(!result.Value().empty());
}

void GuildKickedPanel::OnEnable() {
    // Start listening before the search is sent, so that its result can't be missed.
    Listen(this);
    _heroRenderer->SetupEmotion(AvatarEmotion::Crying);
    RequestRefreshedData();
}

void GuildKickedPanel::OnDisable() {
    StopListening(this);
}

// Also runs when the guild is unknown and then passes null to the widgets. RequestRefreshedData
// uses the return value to decide whether to ask the server.
bool GuildKickedPanel::UpdateGuildInfo() {
    const auto guild = FindGuild(GameServices::Data(&Root::player, &Player::kickedFromGuild));
    _guildName->SetText(NameOf(guild.get()));
    _guildBanner->ShowGuild(guild.get());
    _countryFlag->Setup(guild.get());
    return guild != nullptr;
}

}  // namespace client
