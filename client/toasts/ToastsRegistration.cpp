#include "client/toasts/ToastsRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterToasts(engine::TypeRegistry& types) {
    types.Add<>();
}

}  // namespace client
