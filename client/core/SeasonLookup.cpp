#include "client/core/SeasonLookup.h"

#include "client/core/GameServices.h"
#include "game/model/Root.h"
#include "game/model/Season.h"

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

}  // namespace client
