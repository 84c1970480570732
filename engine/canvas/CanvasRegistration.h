#pragma once

namespace engine {

class TypeRegistry;

/// Registers the components of this folder that data can use.
void RegisterCanvas(TypeRegistry& types);

}  // namespace engine
