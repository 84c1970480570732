#include "client/core/SeasonLookup.h"

#include "client/core/GameServices.h"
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

}  // namespace client
