#include "client/season/pass/SeasonPassRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterSeasonPass(engine::TypeRegistry&) {}

}  // namespace client
