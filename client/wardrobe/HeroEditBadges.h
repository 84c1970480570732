#pragma once

#include "client/core/Badge.h"
#include "game/model/Events.h"
#include "game/model/PlayerGender.h"

namespace game::model {
class SkinsInventory;
}

namespace client {

/// The base of both badges, with the events that update them.
using HeroBadge = Badge<game::model::SeenSkinsEventData, game::model::HeroEditPanelSeenEventData,
                        game::model::SkinsInventory>;

/// Marks the button that opens the hero's editor while there are items that arrived after the player last
/// opened it.
class HeroEditPanelBadge final : public HeroBadge {
public:
    static void Describe(engine::Descriptor<HeroEditPanelBadge>& d) { d.Base<HeroBadge>(); }

private:
    bool IsShown() const override;
};

/// Marks one of the two genders in the editor while there are new items for it.
class HeroItemsBadge final : public HeroBadge {
public:
    static void Describe(engine::Descriptor<HeroItemsBadge>& d);

private:
    bool IsShown() const override;

    game::model::PlayerGender _gender = game::model::PlayerGender::Male;
};

}  // namespace client
