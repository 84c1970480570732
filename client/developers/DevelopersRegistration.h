#pragma once

namespace engine {
class TypeRegistry;
}

namespace client {

/// Lets templates use the console and what else is only for developers.
void RegisterDevelopers(engine::TypeRegistry& types);

}  // namespace client
