#include "client/season/SeasonRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterSeason(engine::TypeRegistry&) {}

}  // namespace client
