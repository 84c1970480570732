/*
 * Adds the components of the boss events to the type registry: the panels, the parts within them,
 * such as rows and preview slots, and the openers for the home screen.
 */
#include "client/core/Registration.h"

#include "client/events/BossEventPanel.h"
#include "client/events/BossEventRankingPanel.h"
#include "client/events/BossEventRewardPanel.h"
#include "client/events/BossEventRewardPopupOpener.h"
#include "client/events/EventInfoPanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterEvents(engine::TypeRegistry& types) {
    types.Add<BossEventPanel, BossEventStreakBehaviour, BossEventRankingPreview, BossEventRankingPreviewSlot,
              BossEventRankingPanel, BossEventRankingSlot, BossEventRewardPanel, BossEventRewardPopupOpener,
              EventInfoPanel, EventInfoOpener>();
}

}  // namespace client
