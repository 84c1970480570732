#pragma once

namespace engine {
class TypeRegistry;
}

namespace client {

/// Makes this folder's components known to the content.
void RegisterAssets(engine::TypeRegistry& types);

}  // namespace client
