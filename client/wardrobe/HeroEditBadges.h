#pragma once

#include "client/core/Badge.h"
#include "game/model/Events.h"
#include "game/model/PlayerGender.h"

namespace game::model {
class SkinsInventory;
}

namespace client {

/// What both badges listen to.
using HeroBadge = Badge<game::model::SeenSkinsEventData, game::model::HeroEditPanelSeenEventData,
                        game::model::SkinsInventory>;

/// On buttons to the hero's editor: there are items that came after the player was there.
class HeroEditPanelBadge final : public HeroBadge {
public:
    static void Describe(engine::Descriptor<HeroEditPanelBadge>& d) { d.Base<HeroBadge>(); }

private:
    bool IsShown() const override;
};

/// On the choice between man and woman: there are new items for one of them.
class HeroItemsBadge final : public HeroBadge {
public:
    static void Describe(engine::Descriptor<HeroItemsBadge>& d);

private:
    bool IsShown() const override;

    game::model::PlayerGender _gender = game::model::PlayerGender::Male;
};

}  // namespace client
