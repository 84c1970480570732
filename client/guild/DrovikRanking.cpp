/*
 * Shows the banner and name of the player's guild and its place in the league. OnEnable requests
 * the league if the model doesn't have it yet, and its arrival leads through Refresh to Setup
 * again.
 */
#include "client/guild/DrovikRanking.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

void DrovikRanking::Describe(engine::Descriptor<DrovikRanking>& d) {
    d.RequiredFields<&DrovikRanking::_banner, &DrovikRanking::_drovikName, &DrovikRanking::_drovikPlace>();
    d.Methods<&DrovikRanking::Setup>();
}

void DrovikRanking::Setup() {
    const auto* const player = GameServices::Data(&Root::player);
    if (player && player->guildId) Show(player->guildId->Value());
}

void DrovikRanking::OnEnable() {
    // This override replaces the base class's method, so that one has to be called explicitly.
    Refreshed::OnEnable();
    // Request the league if it hasn't been loaded yet.
    if (GameServices::Data(&Root::leagueRanking)) return;
    if (auto* const game = GameServices::Gameplay()) game->seasonActions.GetLeague();
}

void DrovikRanking::Show(std::int64_t guildId) {
    // If the guild isn't loaded, the former banner and name stay, but the place is still updated.
    if (const auto guild = FindGuild(guildId)) {
        _banner->Setup(guild->banner.get());
        if (const auto name = ValueOf(guild->name)) _drovikName->SetText(*name);
    }
    const auto* const league = GameServices::Data(&Root::leagueRanking);
    // Places count from 1. Without a league the place is -1, and the label is hidden rather than
    // showing such a value.
    const std::int32_t place = league ? league->GetGuildPlace(guildId) : -1;
    _drovikPlace->Owner().SetActive(place >= 1);
    if (place >= 1) _drovikPlace->SetText(place);
}

}  // namespace client
