#include "client/rewards/RewardsRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterRewards(engine::TypeRegistry& types) {
    types.Add<>();
}

}  // namespace client
