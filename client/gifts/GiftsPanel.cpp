/*
 * Fills the mailbox with a slot for each gift in the model. While the panel is enabled, its events
 * rebuild the list. When it is disabled, it stores how far the player has read, and GiftsBadge
 * counts unseen gifts from there.
 */
#include "client/gifts/GiftsPanel.h"

#include "client/core/GameServices.h"
#include "client/gifts/GiftSlot.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

void GiftsPanel::Describe(engine::Descriptor<GiftsPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&GiftsPanel::_giftsSlots>();
    d.Fields<&GiftsPanel::_noGiftsSwitch>();
}

void GiftsPanel::OnEnable() {
    Listen(this);
    Refresh();
}

void GiftsPanel::OnDisable() {
    StopListening(this);
    const auto* const gifts = GameServices::Data(&Root::gifts);
    const auto newest = gifts ? gifts->GetNewestGift() : nullptr;
    auto* const localData = GameServices::LocalData();
    // Takes the time from the newest gift, not from the clock. If the mailbox is empty, the stored
    // time stays as it was.
    if (newest && localData) localData->giftsLastSeenTs.Set(newest->timestamp);
}

void GiftsPanel::Refresh() const {
    const auto* const gifts = GameServices::Data(&Root::gifts);
    const auto list = gifts ? gifts->GetGifts() : game::model::Gifts::List();
    // An empty list means "no gifts" only once the gifts have been loaded.
    if (_noGiftsSwitch) _noGiftsSwitch->SetState(gifts && gifts->IsLoaded() && list.empty());
    _giftsSlots->RebuildSlots<GiftSlot>(list, [](GiftSlot& slot, const auto& gift) { slot.Setup(gift); });
}

}  // namespace client
