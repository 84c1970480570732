#include "client/guild/members/GuildAchivements.h"

#include "client/core/GameServices.h"
#include "client/guild/members/GuildHistoryHero.h"
#include "client/guild/members/GuildTrophy.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

using game::model::GuildHistory;
using game::model::GuildHistoryTopPlayer;

void GuildAchivements::Describe(engine::Descriptor<GuildAchivements>& d) {
    d.RequiredFields<&GuildAchivements::_topPlayers, &GuildAchivements::_isEmpty,
                     &GuildAchivements::_trophies>();
}

void GuildAchivements::Setup(std::int64_t guildId) {
    _guildId = guildId;
    Refresh();
    if (auto* const game = GameServices::Gameplay()) game->guildActions.GetGuildHistory(guildId);
}

void GuildAchivements::OnEnable() {
    Listen(this);
    // The history may have come while the player was looking at the members.
    Refresh();
}

void GuildAchivements::OnDisable() {
    StopListening(this);
}

void GuildAchivements::Refresh() {
    const auto* const histories = GameServices::Data(&game::model::Root::guildsHistory);
    const auto history = histories ? histories->Get(_guildId) : nullptr;
    ShowTopPlayers(history.get());
    ShowTrophies(history.get());
}

void GuildAchivements::ShowTopPlayers(const GuildHistory* history) {
    std::vector<std::shared_ptr<GuildHistoryTopPlayer>> players;
    if (history && history->topPlayers) players = history->topPlayers->Value();
    std::ranges::stable_sort(players, {}, [](const auto& player) {
        return std::pair(ValueOf(player->killed), ValueOf(player->mvps));
    });
    for (std::size_t i = 0; i < _topPlayers.size(); ++i) {
        const bool isTaken = i < players.size();
        if (isTaken) _topPlayers[i]->Setup(*players[i]);
        _topPlayers[i]->Owner().SetActive(isTaken);
    }
}

void GuildAchivements::ShowTrophies(const GuildHistory* history) {
    std::vector<std::shared_ptr<game::model::GuildHistoryTrophy>> trophies;
    if (history && history->trophies) trophies = history->trophies->Value();
    _trophies->RebuildSlots<GuildTrophy>(static_cast<int>(trophies.size()), [&](GuildTrophy& slot, int i) {
        slot.Setup(*trophies[static_cast<std::size_t>(i)]);
    });
    _isEmpty->SetState(trophies.empty());
}

}  // namespace client
