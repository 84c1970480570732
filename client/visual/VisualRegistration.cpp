#include "client/visual/VisualRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterVisual(engine::TypeRegistry& types) {
    types.Add<>();
}

}  // namespace client
