#pragma once

namespace engine {

class Resources;
class TypeRegistry;

/// Makes the components and assets of this folder known to data.
void RegisterMotion(TypeRegistry& types);
/// Lets the resources load those assets.
void AddMotionLoaders(Resources& resources);

}  // namespace engine
