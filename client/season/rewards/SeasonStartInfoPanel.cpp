/*
 * Introduces the current season with its number, its name and the player's guild. StartSeason
 * stores the season as shown, which keeps SeasonStartPopupOpener from opening the panel again for
 * it, and then closes the panel.
 */
#include "client/season/rewards/SeasonStartInfoPanel.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/core/SeasonLookup.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Guilds.h"

namespace client {

void SeasonStartInfoPanel::Describe(engine::Descriptor<SeasonStartInfoPanel>& d) {
    using Panel = SeasonStartInfoPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_seasonNumber, &Panel::_seasonName, &Panel::_guildName, &Panel::_guildBanner,
                     &Panel::_division>();
    d.Methods<&Panel::StartSeason>();
}

void SeasonStartInfoPanel::StartSeason() {
    auto* const localData = GameServices::LocalData();
    // Season 0 isn't stored, as it means that no season is known.
    if (const std::int32_t season = CurrentSeason(); season != 0 && localData)
        localData->seasonInfoShown.Set(season);
    ForceCloseAndNotify();
}

void SeasonStartInfoPanel::OnEnable() {
    _seasonNumber->SetText(CurrentSeason());
    _seasonName->SetText(SeasonNameOf(CurrentSeason()));
    // The guild may be unknown, in which case the division is shown as 0.
    const auto guild = FindGuild(MyGuildId());
    _guildName->SetText(NameOf(guild.get()));
    _guildBanner->ShowGuild(guild.get());
    _division->SetText(guild ? ValueOf(guild->division) : 0);
}

}  // namespace client
