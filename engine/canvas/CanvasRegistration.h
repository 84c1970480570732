#pragma once

namespace engine {

class TypeRegistry;

/// Registers the components of this folder, so that data can use them.
void RegisterCanvas(TypeRegistry& types);

}  // namespace engine
