/*
 * Chooses the badge's state from the gift data. Every refresh starts from the blank state, so an
 * early return leaves the badge blank. The attention mark takes precedence over the number.
 */
#include "client/gifts/GiftsBadge.h"

#include "client/core/GameServices.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"

namespace client {

void GiftsBadge::Refresh() {
    _switch->SetState(State::Nothing);
    const auto* const gifts = GameServices::Data(&game::model::Root::gifts);
    if (!gifts) return;
    const auto* const localData = GameServices::LocalData();
    const std::int64_t lastSeen = localData ? localData->giftsLastSeenTs.Get() : 0;
    const bool areUrgent = gifts->GetGiftsExpireSoonCount(GameServices::GetCurrentTimestamp()) > 0;
    // A gift that expires soon raises the mark even if it has already been seen.
    if (areUrgent || gifts->GetUnseenGiftsCount(lastSeen) > 0) return _switch->SetState(State::Attention);
    const std::int32_t toClaim = gifts->GetGiftsToClaimCount();
    if (toClaim == 0) return;
    _switch->SetState(State::Number);
    _number->SetText(toClaim);
}

}  // namespace client
