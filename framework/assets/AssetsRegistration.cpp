/*
 * Makes two component types and the settings type of this folder known to the type registry in one
 * call.
 */
#include "framework/assets/AssetsRegistration.h"

#include "engine/data/TypeRegistry.h"
#include "framework/assets/AssetDestroyGuard.h"
#include "framework/assets/AssetImage.h"
#include "framework/assets/AssetsConfig.h"

namespace framework {

void RegisterAssets(engine::TypeRegistry& types) {
    types.Add<AssetDestroyGuard, AssetImage>();
    types.AddAssets<AssetsConfig>();
}

}  // namespace framework
