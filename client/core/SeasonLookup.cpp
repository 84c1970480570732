#include "client/core/SeasonLookup.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/localdata/LocalDataManager.h"
#include "game/localdata/StoredTime.h"
#include "game/model/League.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/model/Season.h"
#include "game/model/SeasonPass.h"

namespace client {

using game::model::Root;

std::int32_t CurrentSeason() {
    return GameServices::Data(&Root::season, &game::model::Season::no);
}

std::shared_ptr<game::model::StaticSeason> FindSeason(std::int32_t number) {
    const auto* const seasons = GameServices::Data(&Root::staticSeasons);
    return seasons ? seasons->Get(number) : nullptr;
}

std::string SeasonNameOf(std::int32_t number) {
    const auto season = FindSeason(number);
    return season ? season->name.value_or("") : "";
}

const game::model::PlayerSeasonPassData* MySeasonPass() {
    const auto* const player = GameServices::Data(&Root::player);
    return player ? player->seasonPassData.get() : nullptr;
}

std::int32_t MySeasonPoints() {
    const auto* const pass = MySeasonPass();
    return pass ? ValueOf(pass->points) : 0;
}

bool HasPremiumPass() {
    const auto* const pass = MySeasonPass();
    return pass && pass->IsPremiumActive(GameServices::GetCurrentTimestamp());
}

bool HasNewPlayerRanking() {
    auto* const localData = GameServices::LocalData();
    if (!localData || localData->seenSeasonPlayerRankingRewards.Get()) return false;
    const auto* const ranking = GameServices::Data(&Root::playersSeasonRanking);
    if (ranking && !ranking->Value().empty()) return true;
    // The server sends the ranking only on request, but the player's own place whenever it changes. A place
    // means that the ranking is no longer empty.
    const auto* const places = GameServices::Data(&Root::seasonRankingPosition);
    const bool isNewer = places && (!ranking || places->UpdateNumber() > ranking->UpdateNumber());
    if (isNewer && places->Get(MyId()) > 0) return true;
    // The season pass requests the ranking. If the player has visited it in this season, nobody was ranked.
    const std::int64_t seen = game::PlausibleTimeOrZero(localData->seasonPassPanelSeenTs.Get(),
                                                        GameServices::GetCurrentTimestamp());
    return seen < GameServices::Data(&Root::season, &game::model::Season::startTimestamp);
}

}  // namespace client
