/*
 * Maps the history entries to their fields and groups a player's entries by season. The grouping
 * shares the entries with the array instead of copying them.
 */
#include "game/model/PlayersHistory.h"

#include <map>

namespace game::model {

void PlayerHistoryData::Describe(framework::NodeTable& table) {
    // These calls give no key, unlike `Add`, so their order matters.
    table.AddItem(&PlayerHistoryData::wonLines);
    table.AddItem(&PlayerHistoryData::wonBattles);
    table.AddItem(&PlayerHistoryData::guildTrophies);
    table.AddItem(&PlayerHistoryData::bosses);
    table.AddItem(&PlayerHistoryData::tanks);
    table.AddItem(&PlayerHistoryData::playerTrophies);
}

void PlayerHistoryStats::Describe(framework::NodeTable& table) {
    table.Add("g", &PlayerHistoryStats::guildId);
    table.Add("s", &PlayerHistoryStats::season);
    table.Add("v", &PlayerHistoryStats::data);
}

std::vector<PlayerHistory::Season> PlayerHistory::GetHistoryBySeason() const {
    // The descending order of the map puts the newest season first: entries of seasons 4, 5 and 4
    // become one group for 5, then one with both entries for 4.
    std::map<std::int32_t, Season, std::greater<>> seasons;
    for (const auto& stats : Value()) seasons[ValueOf(stats->season)].push_back(stats);
    std::vector<Season> history;
    for (auto& [number, season] : seasons) history.push_back(std::move(season));
    return history;
}

}  // namespace game::model
