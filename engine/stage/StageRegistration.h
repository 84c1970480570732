#pragma once

namespace engine {

class TypeRegistry;

/// Registers the components and asset types of this folder, so that data can use them.
void RegisterStage(TypeRegistry& types);

}  // namespace engine
