/*
 * Adds the classes of the hero's editor, its tabs, slots and badges to the type registry that is
 * passed in.
 */
#include "client/core/Registration.h"

#include "client/wardrobe/HeroEditBadges.h"
#include "client/wardrobe/HeroEditPanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterWardrobe(engine::TypeRegistry& types) {
    types.Add<HeroEditPanel, HeroLookMenuButton, HeroLookElement, HeroViewAnimation>();
    types.Add<HeroEditPanelBadge, HeroItemsBadge>();
}

}  // namespace client
