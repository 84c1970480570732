/*
 * Adds the season pass components to the engine's type registry in a single call. The type of the
 * preview's tier slot comes in through the header of `SeasonPassPreview`.
 */
#include "client/core/Registration.h"

#include "client/season/pass/SeasonPassBuyPanel.h"
#include "client/season/pass/SeasonPassPanel.h"
#include "client/season/pass/SeasonPassPreview.h"
#include "client/season/pass/SeasonPassRewardsPopup.h"
#include "client/season/pass/SeasonPassTierSlot.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterSeasonPass(engine::TypeRegistry& types) {
    types.Add<SeasonPassBuyPanel, SeasonPassPanel, SeasonPassPreview, SeasonPassRewardsPopup,
              SeasonPassTierPreviewSlot, SeasonPassTierSlot>();
}

}  // namespace client
