#pragma once

#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/Slots.h"

namespace game::model {
class Player;
class SkinsInventory;
class StaticChests;
}  // namespace game::model

namespace client {

/// The shop's section with the season's chests.
class Chests final
    : public engine::Component,
      public framework::Listens<game::model::StaticChests, game::model::Player, game::model::SkinsInventory> {
public:
    static void Describe(engine::Descriptor<Chests>& d) {
        d.RequiredFields<&Chests::_slots, &Chests::_switch>();
    }

    void UpdateChests();

    void OnEvent(const game::model::StaticChests&) override { UpdateChests(); }
    void OnEvent(const game::model::Player&) override { UpdateChests(); }
    /// The keys are among the skins.
    void OnEvent(const game::model::SkinsInventory&) override { UpdateChests(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<framework::Slots> _slots;
    /// On when there are chests.
    engine::Ref<framework::MultiSwitch> _switch;
};

}  // namespace client
