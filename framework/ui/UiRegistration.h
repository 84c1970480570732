#pragma once

namespace engine {
class TypeRegistry;
}

namespace framework {

/// Makes the components and settings of this folder known to data.
void RegisterUi(engine::TypeRegistry& types);

}  // namespace framework
