/*
 * Registers node components with Add, and SpriteLibrary, which is shared data and not a component,
 * with AddAssets. A new component of this folder needs its place in these lists.
 */
#include "engine/stage/StageRegistration.h"

#include "engine/data/TypeRegistry.h"
#include "engine/stage/Camera.h"
#include "engine/stage/Figure.h"
#include "engine/stage/FlagImage.h"
#include "engine/stage/Particles.h"
#include "engine/stage/SpriteResolver.h"
#include "engine/stage/Trail.h"
#include "engine/stage/WorldGroup.h"
#include "engine/stage/WorldSprite.h"

namespace engine {

void RegisterStage(TypeRegistry& types) {
    types.Add<Camera, WorldGroup, WorldSprite, Particles, Trail, FlagImage>();

    types.Add<Figure, SpriteResolver>();
    types.AddAssets<SpriteLibrary>();
}

}  // namespace engine
