#pragma once

namespace engine {

class TypeRegistry;

/// Makes the components and assets of this folder known to data.
void RegisterAudio(TypeRegistry& types);

}  // namespace engine
