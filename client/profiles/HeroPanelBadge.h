#pragma once

#include "client/core/Badge.h"
#include "game/model/Gifts.h"

namespace game::model {
class SkinsInventory;
struct HeroPanelSeenEventData;
struct SeenSkinsEventData;
}  // namespace game::model

namespace client {

/// Marks the button to the player's profile while there is a trophy to collect, or a new item that arrived
/// after the player last opened the profile.
class HeroPanelBadge final
    : public Badge<game::model::SeenSkinsEventData, game::model::HeroPanelSeenEventData,
                   game::model::SkinsInventory, game::model::Gifts> {
public:
    static void Describe(engine::Descriptor<HeroPanelBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

}  // namespace client
