/*
 * Adds the components of this folder to the type registry in one call. `HeroStats` and
 * `SeasonHistorySlots` have no include of their own, because SeasonHistorySlot.h brings them in.
 */
#include "client/core/Registration.h"

#include "client/profiles/HeroBackpackBehaviour.h"
#include "client/profiles/HeroHistoryPanel.h"
#include "client/profiles/HeroPanel.h"
#include "client/profiles/HeroPanelBadge.h"
#include "client/profiles/HeroPreviewPanel.h"
#include "client/profiles/SeasonHistorySlot.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterProfiles(engine::TypeRegistry& types) {
    types.Add<HeroBackpackBehaviour, HeroHistoryPanel, HeroPanel, HeroPanelBadge, HeroPreviewPanel, HeroStats,
              SeasonHistorySlot, SeasonHistorySlots>();
}

}  // namespace client
