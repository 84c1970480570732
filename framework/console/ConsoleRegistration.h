#pragma once

namespace engine {
class TypeRegistry;
}

namespace framework {

/// Registers the console's components, so that templates can use them.
void RegisterConsole(engine::TypeRegistry& types);

}  // namespace framework
