#include "client/firstplay/FirstPlayRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterFirstPlay(engine::TypeRegistry&) {}

}  // namespace client
