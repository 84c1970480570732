/*
 * Adds the component types of guild founding to the type registry in three groups: the banner
 * editor, the form for creating or editing a guild, and the screens that offer the player guilds
 * to join.
 */
#include "client/core/Registration.h"

#include "client/guild/founding/ChooseGuildPanel.h"
#include "client/guild/founding/GuildBannerEditPanel.h"
#include "client/guild/founding/GuildChoiceSlots.h"
#include "client/guild/founding/GuildCreatePanel.h"
#include "client/guild/founding/GuildRecommendations.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterFounding(engine::TypeRegistry& types) {
    types.Add<GuildBannerEditPanel, GuildBannerCreatePanel, GuildBannerLookMenuButton,
              GuildBannerLookElementBehaviour>();
    types.Add<GuildCreatePanel, GuildEditPanel, GuildRequiredLevelSlot, GuildTypeSlot>();
    types.Add<ChooseGuildPanel, ChooseGuildSlot, GuildRecommendationPanel, GuildRecommendationHomeIcon,
              GuildRecommendationBadge, GuildRecommendationPanelOpener>();
}

}  // namespace client
