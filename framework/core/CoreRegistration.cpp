/*
 * Adds the `DoNotDestroyOnLoad` type to the registry that the caller passes in.
 */
#include "framework/core/CoreRegistration.h"

#include "engine/data/TypeRegistry.h"
#include "framework/core/DoNotDestroyOnLoad.h"

namespace framework {

void RegisterCore(engine::TypeRegistry& types) {
    types.Add<DoNotDestroyOnLoad>();
}

}  // namespace framework
