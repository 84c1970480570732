#include "client/guild/GuildRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterGuild(engine::TypeRegistry& types) {
    types.Add<>();
}

}  // namespace client
