#pragma once

namespace engine {
class TypeRegistry;
}

namespace client {

/// Lets templates use the console and what else is only for developers. Nothing else leads there, so that
/// builds without developer tools don't contain any of it.
void RegisterDevelopers(engine::TypeRegistry& types);

}  // namespace client
