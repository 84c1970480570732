/*
 * Fills the season history of a player. `SeasonHistorySlots` writes the season number and rebuilds
 * its slots from the entries, and each `SeasonHistorySlot` then shows one entry's guild and
 * numbers.
 */
#include "client/profiles/SeasonHistorySlot.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

void SeasonHistorySlot::Describe(engine::Descriptor<SeasonHistorySlot>& d) {
    d.RequiredFields<&SeasonHistorySlot::_guildBanner, &SeasonHistorySlot::_guildName,
                     &SeasonHistorySlot::_stats>();
}

void SeasonHistorySlot::Setup(const game::model::PlayerHistoryStats& entry) {
    const std::int64_t guildId = ValueOf(entry.guildId);
    _guildBanner->Setup(guildId);
    const auto guild = FindGuild(guildId);
    _guildName->SetText(NameOf(guild.get()));
    _stats->Setup(&entry);
}

void SeasonHistorySlots::Describe(engine::Descriptor<SeasonHistorySlots>& d) {
    d.RequiredFields<&SeasonHistorySlots::_seasonNo, &SeasonHistorySlots::_slots>();
}

void SeasonHistorySlots::Setup(const game::model::PlayerHistory::Season& entries) {
    // The first entry stands for the whole list, as its entries share one season. An empty list
    // shows 0, since `front()` must not be called on it.
    _seasonNo->SetText(entries.empty() ? 0 : ValueOf(entries.front()->season));
    _slots->RebuildSlots<SeasonHistorySlot>(
        entries, [](SeasonHistorySlot& slot, const auto& entry) { slot.Setup(*entry); });
}

}  // namespace client
