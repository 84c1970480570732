#pragma once

#include "client/core/Badge.h"
#include "framework/core/ICustomService.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Gifts.h"

namespace game::model {
class SkinsInventory;
struct HeroPanelSeenEventData;
struct SeenSkinsEventData;
}  // namespace game::model

namespace client {

/// Marks the way to the player's profile while there is a trophy or a new piece to wear.
class HeroPanelBadge final
    : public Badge<game::model::SeenSkinsEventData, game::model::HeroPanelSeenEventData,
                   game::model::SkinsInventory, game::model::Gifts> {
public:
    static void Describe(engine::Descriptor<HeroPanelBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

/// Lets the first tutorial point at the hero's backpack. A service while the profile is shown.
class HeroBackpackBehaviour final : public engine::Component, public framework::ICustomService {
public:
    static void Describe(engine::Descriptor<HeroBackpackBehaviour>& d) {
        d.RequiredFields<&HeroBackpackBehaviour::_backpackSwitch>();
    }

    void ChangeBackpackState(bool state) { _backpackSwitch->SetState(state); }

private:
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<framework::MultiSwitch> _backpackSwitch;
};

}  // namespace client
