#pragma once

namespace engine {

class Resources;
class TypeRegistry;

/// Registers the components and asset types of this folder, so that data can use them.
void RegisterMotion(TypeRegistry& types);
/// Registers the function that loads animator controllers.
void AddMotionLoaders(Resources& resources);

}  // namespace engine
