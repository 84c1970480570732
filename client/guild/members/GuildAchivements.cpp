/*
 * Shows a guild's history from the local model at once, and again when the server has answered.
 * `Setup` stores the guild's id before anything else, since each `Refresh` looks the history up by
 * it. A missing history can mean that nothing has been loaded yet or that there is nothing to
 * load, and `_hasAnswer` tells these two cases apart.
 */
#include "client/guild/members/GuildAchivements.h"

#include "client/core/GameServices.h"
#include "client/guild/members/GuildHistoryHero.h"
#include "client/guild/members/GuildTrophy.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/Root.h"

namespace client {

using game::model::GuildHistory;
using game::model::GuildHistoryTopPlayer;

namespace {

// Null if there are no histories at all, or none for this guild.
std::shared_ptr<GuildHistory> FindHistory(std::int64_t guildId) {
    const auto* const histories = GameServices::Data(&game::model::Root::guildsHistory);
    return histories ? histories->Get(guildId) : nullptr;
}

}  // namespace

void GuildAchivements::Describe(engine::Descriptor<GuildAchivements>& d) {
    d.RequiredFields<&GuildAchivements::_topPlayers, &GuildAchivements::_isEmpty,
                     &GuildAchivements::_trophies, &GuildAchivements::_waiting>();
}

void GuildAchivements::Setup(std::int64_t guildId) {
    _guildId = guildId;
    // Reset before `Refresh`, or an answer for the previous guild would make this one look empty.
    _hasAnswer = false;
    Refresh();
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const auto finish = [this](bool success) {
        _hasAnswer = success;
        Refresh();
    };
    game->guildActions.GetGuildHistory(
        guildId, _waiting->Until(framework::Bind(this, finish), FindHistory(guildId) != nullptr));
}

void GuildAchivements::Refresh() {
    auto history = FindHistory(_guildId);
    // After a successful answer, an empty history takes the place of a missing one. `ShowTrophies`
    // then gets a non-null pointer with no trophies and sets `_isEmpty`. Before that it gets null
    // and leaves the sign off.
    if (!history && _hasAnswer) history = std::make_shared<GuildHistory>();
    ShowTopPlayers(history.get());
    ShowTrophies(history.get());
}

void GuildAchivements::ShowTopPlayers(const GuildHistory* history) {
    std::vector<std::shared_ptr<GuildHistoryTopPlayer>> players;
    if (history && history->topPlayers) players = history->topPlayers->Value();
    std::ranges::stable_sort(players, {}, [](const auto& player) {
        return std::pair(ValueOf(player->killed), ValueOf(player->mvps));
    });
    // The number of places is fixed, so those without a player are hidden. With three places and
    // two players, the third is deactivated.
    for (std::size_t i = 0; i < _topPlayers.size(); ++i) {
        const bool isTaken = i < players.size();
        if (isTaken) _topPlayers[i]->Setup(*players[i]);
        _topPlayers[i]->Owner().SetActive(isTaken);
    }
}

void GuildAchivements::ShowTrophies(const GuildHistory* history) {
    std::vector<std::shared_ptr<game::model::GuildHistoryTrophy>> trophies;
    if (history && history->trophies) trophies = history->trophies->Value();
    _trophies->RebuildSlots<GuildTrophy>(trophies,
                                         [](GuildTrophy& slot, const auto& trophy) { slot.Setup(*trophy); });
    _isEmpty->SetState(history && trophies.empty());
}

}  // namespace client
