/*
 * Rebuilds the chest slots from the player's current chests, and again whenever a slot reports
 * that its time has ended.
 */
#include "client/shop/Chests.h"

#include "client/core/GameServices.h"
#include "client/shop/ChestSlot.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/rules/PlayerChests.h"

namespace client {

void Chests::UpdateChests() {
    auto* const game = GameServices::Gameplay();
    // Without a game the list is empty; decltype does not evaluate its operand, so the null
    // pointer is not used.
    const auto chests = game ? game->PlayerChests().Get() : decltype(game->PlayerChests().Get())();
    _slots->RebuildSlots<ChestSlot>(chests, [this](ChestSlot& slot, const auto& chest) {
        slot.Setup(chest, framework::Bind<&Chests::UpdateChests>(this));
    });
    _switch->SetState(!chests.empty());
}

}  // namespace client
