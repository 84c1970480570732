#pragma once

namespace engine {
class TypeRegistry;
}

namespace framework {

/// Makes this folder's components and settings known to the content.
void RegisterAssets(engine::TypeRegistry& types);

}  // namespace framework
