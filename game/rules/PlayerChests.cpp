/*
 * Works out which season chests the player can have now, and compares their ids with a locally
 * stored list of seen ones. `Get` computes the chests afresh on each call, and the checks for new
 * chests and the marking build on it. The seen list is emptied when the daily reload moves
 * forward.
 */
#include "game/rules/PlayerChests.h"

#include <algorithm>

#include "game/model/Chests.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace game {

PlayerChests::PlayerChests(const model::Root& data, LocalDataManager& localDataManager,
                           framework::EventsHub* eventsHub)
    : _data(data), _localDataManager(localDataManager) {
    if (eventsHub) eventsHub->Subscribe<model::DailyReloadTimestampChangedEventData>(this);
}

std::vector<std::shared_ptr<model::SeasonChest>> PlayerChests::Get() const {
    std::vector<std::shared_ptr<model::SeasonChest>> chests;
    if (!_data.season || !_data.season->chests || !_data.staticChests || !_data.player) return chests;
    const std::int64_t now = _data.GetServerTime();
    const std::int32_t level = ValueOf(_data.player->level);
    for (const auto& [id, chest] : _data.season->chests->Value()) {
        // The season's chest is checked against the time and its static counterpart against the
        // player's level. A chest without a static counterpart is left out.
        if (!chest->AreMetRequirements(now)) continue;
        const auto staticChest = _data.staticChests->GetChest(id);
        if (staticChest && staticChest->AreMetRequirements(level)) chests.push_back(chest);
    }
    return chests;
}

bool PlayerChests::IsNew(std::int64_t id) const {
    const LocalDataManager::Ids& seen = _localDataManager.seenChests.Get();
    return std::ranges::find(seen, id) == seen.end();
}

bool PlayerChests::IsSomethingNew(std::int64_t keysAmount) const {
    return keysAmount > 0 &&
           std::ranges::any_of(Get(), [this](const auto& chest) { return IsNew(ValueOf(chest->id)); });
}

void PlayerChests::MarkAsSeenAll() {
    LocalDataManager::Ids ids;
    for (const auto& chest : Get()) ids.push_back(ValueOf(chest->id));
    // Replaces the list instead of adding to it, so a chest that isn't available now counts as new
    // if it comes back.
    _localDataManager.seenChests.Set(std::move(ids));
}

void PlayerChests::OnEvent(const model::DailyReloadTimestampChangedEventData& arg) {
    if (_data.player && ValueOf(_data.player->dailyReloadTimestamp) > arg.previousReloadTimestamp)
        _localDataManager.seenChests.Set({});
}

}  // namespace game
