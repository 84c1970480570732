#include "client/core/Registration.h"

#include "client/season/rewards/EventInfoPanel.h"
#include "client/season/rewards/SeasonGiftPanels.h"
#include "client/season/rewards/SeasonPopupOpeners.h"
#include "client/season/rewards/SeasonStartInfoPanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterSeasonRewards(engine::TypeRegistry& types) {
    types.Add<SeasonGuildRewardPanel, SeasonIndividualRewardPanel, SeasonGuildTrophyPanel,
              SeasonIndividualTrophyPanel, SeasonStartInfoPanel, EventInfoPanel>();
    types.Add<SeasonGuildRewardPopupOpener, SeasonIndividualRewardPopupOpener, SeasonGuildTrophyPopupOpener,
              SeasonIndividualTrophyPopupOpener, SeasonBattlesRewardsPopupOpener,
              SeasonPassRewardsPopupOpener, SeasonStartPopupOpener, EventInfoOpener>();
}

}  // namespace client
