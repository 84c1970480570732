#pragma once

#include "client/core/Badge.h"
#include "game/model/Events.h"

namespace client {

/// The badge on the menu button that opens the shop. Shown if there is a new offer or, if the player has
/// keys, a chest that they haven't seen today. Free gems and gem promotions count as new again each day.
class ShopBadge final
    : public Badge<game::model::UpdateOffersEventData, game::model::SeenOffersUpdatedEventData> {
public:
    static void Describe(engine::Descriptor<ShopBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

}  // namespace client
