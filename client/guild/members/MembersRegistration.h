#pragma once

namespace engine {
class TypeRegistry;
}

namespace client {

/// Makes the components of this folder known to data.
void RegisterGuildMembers(engine::TypeRegistry& types);

}  // namespace client
