#pragma once

namespace engine {

class TypeRegistry;

/// Makes the components of this folder known to data.
void RegisterCanvas(TypeRegistry& types);

}  // namespace engine
