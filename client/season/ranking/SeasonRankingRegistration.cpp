#include "client/season/ranking/SeasonRankingRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterSeasonRanking(engine::TypeRegistry&) {}

}  // namespace client
