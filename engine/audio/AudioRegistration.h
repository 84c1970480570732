#pragma once

namespace engine {

class TypeRegistry;

/// Registers the components and asset types of this folder, so that data can use them.
void RegisterAudio(TypeRegistry& types);

}  // namespace engine
