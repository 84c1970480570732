/*
 * Registers `FirstTutorial`, which creates the tutorial objects itself, so these aren't
 * registered.
 */
#include "client/core/Registration.h"

#include "client/firstplay/InitialTutorial.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterFirstPlay(engine::TypeRegistry& types) {
    types.Add<FirstTutorial>();
}

}  // namespace client
