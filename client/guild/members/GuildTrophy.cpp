/*
 * Shows a guild's trophy: the picture comes from the static data of its season, while the season
 * number and division come from the trophy itself.
 */
#include "client/guild/members/GuildTrophy.h"

#include "client/core/GameServices.h"
#include "framework/core/RomanNumerals.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"
#include "game/model/Season.h"

namespace client {

void GuildTrophy::Describe(engine::Descriptor<GuildTrophy>& d) {
    d.RequiredFields<&GuildTrophy::_image>();
    d.Fields<&GuildTrophy::_seasonNumber, &GuildTrophy::_division>();
}

void GuildTrophy::Setup(const game::model::GuildHistoryTrophy& trophy) {
    const auto* const seasons = GameServices::Data(&game::model::Root::staticSeasons);
    const auto season = seasons ? seasons->Get(trophy.seasonNo) : nullptr;
    // If the season data or this season is absent, asset id 0 is requested.
    _image->LoadAssetAsync(season ? season->guildTrophyAssetId : 0);
    if (_seasonNumber) _seasonNumber->SetText(trophy.seasonNo);
    // Clamp before the cast: a division of -1 would otherwise wrap around to 4294967295.
    if (_division)
        _division->SetText(
            framework::RomanNumerals::ToRoman(static_cast<std::uint32_t>(std::max(0, trophy.divisionNo))));
}

}  // namespace client
