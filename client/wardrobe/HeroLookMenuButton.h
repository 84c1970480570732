#pragma once

#include <vector>

#include "client/core/Refreshed.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Events.h"
#include "game/model/Player.h"
#include "game/model/PlayerSkin.h"

namespace game::model {
class Player;
class SkinsInventory;
}  // namespace game::model

namespace client {

/// A tab in the hero's editor. Opens the items of its first group, and shows whether any of its groups has
/// new ones.
class HeroLookMenuButton final
    : public Refreshed<game::model::SeenSkinsEventData, game::model::SkinsInventory, game::model::Player> {
public:
    using Groups = std::vector<game::model::SkinGroup>;

    static void Describe(engine::Descriptor<HeroLookMenuButton>& d);

    const Groups& Element() const { return _elements; }
    void MarkSelected(bool selected) { _selectedSwitch->SetState(selected); }
    void RefreshBadge();
    void Refresh() override { RefreshBadge(); }

private:
    Groups _elements;
    engine::Ref<framework::MultiSwitch> _selectedSwitch;
    engine::Ref<framework::MultiSwitch> _badge;
};

}  // namespace client
