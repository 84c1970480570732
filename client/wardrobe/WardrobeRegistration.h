#pragma once

namespace engine {
class TypeRegistry;
}

namespace client {

/// Makes the components of this folder known to data.
void RegisterWardrobe(engine::TypeRegistry& types);

}  // namespace client
