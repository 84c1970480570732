#include "client/guild/founding/FoundingRegistration.h"

#include "client/guild/founding/GuildBannerEditPanel.h"
#include "client/guild/founding/GuildChoiceSlots.h"
#include "client/guild/founding/GuildCreatePanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterFounding(engine::TypeRegistry& types) {
    types.Add<GuildFigure, GuildBannerEditPanel, GuildBannerCreatePanel, GuildBannerLookMenuButton,
              GuildBannerLookElementBehaviour>();
    types.Add<GuildCreatePanel, GuildEditPanel, GuildRequiredLevelSlot, GuildTypeSlot>();
}

}  // namespace client
