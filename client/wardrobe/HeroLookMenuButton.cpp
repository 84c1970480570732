/*
 * Works out whether a tab shows its badge, by asking the inventory about all groups of the tab at
 * once for the player's gender. Until the player's data is there, it asks for a man. Without the
 * gameplay service the badge is off.
 */
#include "client/wardrobe/HeroLookMenuButton.h"

#include "client/core/GameServices.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/rules/PlayerInventory.h"

namespace client {

void HeroLookMenuButton::Describe(engine::Descriptor<HeroLookMenuButton>& d) {
    using Button = HeroLookMenuButton;
    d.Fields<&Button::_elements>();
    d.RequiredFields<&Button::_selectedSwitch, &Button::_badge>();
}

void HeroLookMenuButton::RefreshBadge() {
    const auto* const game = GameServices::Gameplay();
    const auto* const player = GameServices::Data(&game::model::Root::player);
    const auto gender = player ? player->Gender() : game::model::PlayerGender::Male;
    _badge->SetState(game && game->PlayerInventory().IsSomethingNew(_elements, gender));
}

}  // namespace client
