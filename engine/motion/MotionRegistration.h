#pragma once

namespace engine {

class Resources;
class TypeRegistry;

/// Registers the components and asset types of this folder, so that data can use them.
void RegisterMotion(TypeRegistry& types);
/// Registers the functions that load this folder's assets.
void AddMotionLoaders(Resources& resources);

}  // namespace engine
