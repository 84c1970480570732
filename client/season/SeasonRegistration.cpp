/*
 * Adds the classes of the season's panels, slots, header, banners and badge to the registry that
 * the caller passes in. The panels and slots of the season pass aren't among them.
 */
#include "client/core/Registration.h"

#include "client/season/NewSeasonBanner.h"
#include "client/season/ScheduledBattleSlot.h"
#include "client/season/SeasonBanner.h"
#include "client/season/SeasonBattlesPanel.h"
#include "client/season/SeasonHeader.h"
#include "client/season/SeasonPanel.h"
#include "client/season/SeasonPanelBadge.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterSeason(engine::TypeRegistry& types) {
    types.Add<SeasonPanel, SeasonPanelChestSlot, SeasonPanelBossEventSlot>();
    types.Add<SeasonBattlesPanel, SeasonDayInfoSlot, ScheduledBattleSlot>();
    types.Add<SeasonHeader, SeasonBanner, NewSeasonBanner, SeasonPanelBadge>();
}

}  // namespace client
