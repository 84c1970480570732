/*
 * Adds the season's popup panels and the openers that decide when to show them to the type
 * registry. Shared bases such as SeasonGuildGiftPanel and UnclaimedRewardsPopupOpener aren't added
 * themselves.
 */
#include "client/core/Registration.h"

#include "client/season/rewards/SeasonGiftPanels.h"
#include "client/season/rewards/SeasonPopupOpeners.h"
#include "client/season/rewards/SeasonStartInfoPanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterSeasonRewards(engine::TypeRegistry& types) {
    types.Add<SeasonGuildRewardPanel, SeasonIndividualRewardPanel, SeasonGuildTrophyPanel,
              SeasonIndividualTrophyPanel, SeasonStartInfoPanel>();
    types.Add<SeasonGuildRewardPopupOpener, SeasonIndividualRewardPopupOpener, SeasonGuildTrophyPopupOpener,
              SeasonIndividualTrophyPopupOpener, SeasonBattlesRewardsPopupOpener,
              SeasonPassRewardsPopupOpener, SeasonStartPopupOpener>();
}

}  // namespace client
