#include "client/start/StartRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterStart(engine::TypeRegistry& types) {
    types.Add<>();
}

}  // namespace client
