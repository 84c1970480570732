#include "client/home/HomeRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterHome(engine::TypeRegistry& types) {
    types.Add<>();
}

}  // namespace client
