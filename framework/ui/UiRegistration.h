#pragma once

namespace engine {
class TypeRegistry;
}

namespace framework {

/// Registers the components and settings of this folder that data files can use directly. The game registers
/// its own versions of the others.
void RegisterUi(engine::TypeRegistry& types);

}  // namespace framework
