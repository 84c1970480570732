#pragma once

#include "client/core/Badge.h"
#include "game/model/Events.h"

namespace client {

/// Marks the way to the shop while there is an offer that the player hasn't seen, or a chest for their keys.
class ShopBadge final
    : public Badge<game::model::UpdateOffersEventData, game::model::SeenOffersUpdatedEventData> {
public:
    static void Describe(engine::Descriptor<ShopBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

}  // namespace client
