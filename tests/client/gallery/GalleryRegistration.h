#pragma once

namespace engine {
class TypeRegistry;
}

namespace client {

/// Registers the components of this folder, so that templates can use them.
void RegisterGallery(engine::TypeRegistry& types);

}  // namespace client
