#include "client/season/SeasonRegistration.h"

#include "client/season/SeasonHeader.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterSeason(engine::TypeRegistry& types) {
    types.Add<SeasonHeader>();
}

}  // namespace client
