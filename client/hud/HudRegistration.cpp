#include "client/hud/HudRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterHud(engine::TypeRegistry& types) {
    types.Add<>();
}

}  // namespace client
