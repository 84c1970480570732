/*
 * Shows one amount of a gift beside the icon for its type.
 */
#include "client/rewards/GiftRewardSlot.h"

#include "engine/core/Node.h"

namespace client {

using game::model::GiftType;

void GiftRewardSlot::Describe(engine::Descriptor<GiftRewardSlot>& d) {
    d.RequiredFields<&GiftRewardSlot::_icon, &GiftRewardSlot::_amount>();
}

void GiftRewardSlot::Setup(GiftType type, std::int64_t amount) {
    Owner().SetActive(type != GiftType::None && type != GiftType::XpProtect && amount > 0);
    _icon->SetState(type);
    // Losses arrive as positive amounts and only get their sign here: `XpLost` with 50 is shown as
    // -50.
    const bool isLoss = type == GiftType::XpLost || type == GiftType::ShLost;
    _amount->SetText(isLoss ? -amount : amount);
}

}  // namespace client
