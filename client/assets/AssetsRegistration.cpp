/*
 * Adds the asset components to the type registry, so that content can refer to them.
 */
#include "client/core/Registration.h"

#include "client/assets/AssetImageLoader.h"
#include "client/assets/TarnwickAssetsLoaderGenerator.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterAssets(engine::TypeRegistry& types) {
    types.Add<AssetImageLoader, TarnwickAssetsLoaderGenerator>();
}

}  // namespace client
