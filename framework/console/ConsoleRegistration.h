#pragma once

namespace engine {
class TypeRegistry;
}

namespace framework {

/// Lets templates use the console.
void RegisterConsole(engine::TypeRegistry& types);

}  // namespace framework
