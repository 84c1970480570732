#include "client/season/ranking/SeasonRankingRegistration.h"

#include "client/season/ranking/SeasonRankingSlot.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterSeasonRanking(engine::TypeRegistry& types) {
    types.Add<DivisionChangeIcon, SeasonRankingSlot>();
}

}  // namespace client
