#include "client/shop/ShopRegistration.h"

#include "client/shop/AnimatedChest.h"
#include "client/shop/Chest.h"
#include "client/shop/PriceButton.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterShop(engine::TypeRegistry& types) {
    types.Add<Chest, AnimatedChest, PriceButton>();
}

}  // namespace client
