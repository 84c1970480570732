/*
 * Fills six stats from a single history entry or from the sum of a whole history. Both Setup
 * methods collect the numbers with Add and hand them to Show, which matches them to the fields by
 * position.
 */
#include "client/profiles/HeroStats.h"

namespace client {

using game::model::PlayerHistory;
using game::model::PlayerHistoryStats;

void HeroStats::Describe(engine::Descriptor<HeroStats>& d) {
    d.RequiredFields<&HeroStats::_wonLines, &HeroStats::_wonBattles, &HeroStats::_seasons,
                     &HeroStats::_bosses, &HeroStats::_tanks, &HeroStats::_playerTrophies>();
}

// A null entry shows zeros, unlike a null history, which shows no values.
void HeroStats::Setup(const PlayerHistoryStats* entry) {
    Values values{};
    if (entry) Add(values, *entry);
    Show(&values);
}

void HeroStats::Setup(const PlayerHistory* history) {
    if (!history) return Show(nullptr);
    Values sum{};
    for (const auto& entry : history->Value()) Add(sum, *entry);
    Show(&sum);
}

void HeroStats::Add(Values& sum, const PlayerHistoryStats& entry) {
    if (!entry.data) return;
    const game::model::PlayerHistoryData& data = *entry.data;
    // The order must match the array in Show. The result of GuildTrophyWon, for example, has index
    // 2 and so appears in _seasons.
    const Values values{data.wonLines, data.wonBattles, data.GuildTrophyWon(),
                        data.bosses,   data.tanks,      data.PlayerTrophyWon()};
    for (std::size_t i = 0; i < sum.size(); ++i) sum[i] += values[i];
}

void HeroStats::Show(const Values* values) {
    const std::array<const Stat*, std::tuple_size_v<Values>> stats{
        &_wonLines, &_wonBattles, &_seasons, &_bosses, &_tanks, &_playerTrophies};
    for (std::size_t i = 0; i < stats.size(); ++i) {
        stats[i]->text->SetText(values ? std::optional((*values)[i]) : std::nullopt);
        // A value of 0 is shown as text but gives the same state as a missing value.
        stats[i]->isWon->SetState(values && (*values)[i] > 0);
    }
}

}  // namespace client
