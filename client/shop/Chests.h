#pragma once

#include "client/core/Refreshed.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/Slots.h"
#include "game/model/Chests.h"
#include "game/model/Player.h"
#include "game/model/Skins.h"

namespace client {

/// The shop's section with the season's chests. Also refreshed with the player's skins, which include the
/// keys for chests.
class Chests final
    : public Refreshed<game::model::StaticChests, game::model::Player, game::model::SkinsInventory> {
public:
    static void Describe(engine::Descriptor<Chests>& d) {
        d.RequiredFields<&Chests::_slots, &Chests::_switch>();
    }

    void UpdateChests();
    void Refresh() override { UpdateChests(); }

private:
    engine::Ref<framework::Slots> _slots;
    /// On if there are chests.
    engine::Ref<framework::MultiSwitch> _switch;
};

}  // namespace client
