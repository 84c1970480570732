/*
 * Shows experience that an item gives either as an amount or as a percentage. Both ways end in
 * `SetupWithAmount`, which writes the text.
 */
#include "client/rewards/AmountItems.h"

#include "client/core/GameServices.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::XpItemConfig;
using game::model::XpPercentItemConfig;

void XpItem::Describe(engine::Descriptor<XpItem>& d) {
    d.Base<ItemBase>();
    d.RequiredFields<&XpItem::_amount>();
}

void XpItem::Setup(const game::model::ItemConfig* item) {
    // An item of neither kind, or null, leaves the old text in place. Callers therefore ask
    // `IsValid` first, as `ItemSlot` does.
    if (const auto* const xp = dynamic_cast<const XpItemConfig*>(item))
        SetupWithAmount(xp->amount);
    else if (const auto* const share = dynamic_cast<const XpPercentItemConfig*>(item))
        SetupWithPercent(share->amount);
    SetupExtensions(item);
}

bool XpItem::IsValid(const game::model::ItemConfig* item) const {
    return dynamic_cast<const XpItemConfig*>(item) || dynamic_cast<const XpPercentItemConfig*>(item);
}

void XpItem::SetupWithAmount(std::uint64_t amount) {
    _amount->SetText(amount);
}

void XpItem::SetupWithPercent(float percent) {
    const auto* const player = GameServices::Data(&game::model::Root::player);
    // The percentage depends on the player's data, so the text is 0 until that is loaded.
    SetupWithAmount(player ? player->XpOfPercent(percent) : 0);
}

}  // namespace client
