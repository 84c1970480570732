/*
 * Adds the component classes for gifts and attack points to the engine's type registry in a single
 * call.
 */
#include "client/core/Registration.h"

#include "client/gifts/GiftSlot.h"
#include "client/gifts/GiftsBadge.h"
#include "client/gifts/GiftsPanel.h"
#include "client/gifts/UseAttackPointsPanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterGifts(engine::TypeRegistry& types) {
    types.Add<GiftsBadge, GiftsPanel, GiftSlot, UseAttackPointsPanel>();
}

}  // namespace client
