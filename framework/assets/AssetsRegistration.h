#pragma once

namespace engine {
class TypeRegistry;
}

namespace framework {

/// Registers the components and settings of this folder, so that data files can use them.
void RegisterAssets(engine::TypeRegistry& types);

}  // namespace framework
