/*
 * Ties a fighter's fields to their short data keys, keeps the two battle counters from going
 * backwards during merges, and looks up fighters by player id.
 */
#include "game/model/Fighters.h"

#include "game/model/PlayerName.h"
#include "game/model/Skins.h"

namespace game::model {

void FighterLog::Describe(framework::NodeTable& table) {
    table.Add("id", &FighterLog::id);
    table.Add("nm", &FighterLog::nameData);
    table.Add("sc", &FighterLog::score);
    table.Add("tm", &FighterLog::team);
    table.Add("ow", &FighterLog::lineOwner);
    table.Add("skin", &FighterLog::skin);
    table.Add("horse", &FighterLog::mount);
    table.Add("shc", &FighterLog::shieldsCrushed);
    table.Add("shc_ts", &FighterLog::shieldCrushedTimestamp);
    table.Add("cc", &FighterLog::countryCode);
}

framework::Text FighterLog::Name() const {
    return GetShownName(nameData);
}

bool FighterLog::UpdateInternal(const framework::Bridge& other, bool keepDeleted) {
    // The old values have to be read before the base class merges, because the merge can overwrite
    // them. If 500 points are known and 450 arrive, the score is set back to 500. Only these two
    // fields are restored.
    const std::pair known(ValueOf(score), ValueOf(shieldsCrushed));
    if (!NodeOf::UpdateInternal(other, keepDeleted)) return false;
    if (ValueOf(score) < known.first) score->Update(known.first);
    if (ValueOf(shieldsCrushed) < known.second) shieldsCrushed->Update(known.second);
    return true;
}

std::shared_ptr<FighterLog> Fighters::FindFighter(std::int64_t playerId) const {
    const auto* const fighter = Find(playerId);
    // Fighters without an id have the key 0, which isn't a player.
    return fighter && (*fighter)->id ? *fighter : nullptr;
}

}  // namespace game::model
