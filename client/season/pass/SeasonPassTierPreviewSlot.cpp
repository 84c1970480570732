/*
 * Shows a tier with its rewards, without a way to claim them. `Setup` reads the player's pass anew
 * on each call, and `ShowRewards` does the same work for the normal and the premium rewards, each
 * with its own set of slots.
 */
#include "client/season/pass/SeasonPassTierPreviewSlot.h"

#include "client/core/SeasonLookup.h"
#include "client/rewards/RewardSlots.h"
#include "client/season/pass/SeasonPassBar.h"
#include "game/model/SeasonPass.h"

namespace client {
namespace {

void ShowRewards(const SeasonPassTierPreviewSlot::RewardsSetupConfig& slots,
                 const game::model::ItemConfigs& rewards, bool isTaken) {
    // No rewards give state 0, one gives 1, and five give 2. Only the slots that belong to the
    // state are filled below.
    slots.multipleRewardsSwitch->SetState(static_cast<int>(std::min<std::size_t>(rewards.size(), 2)));
    if (rewards.size() == 1) SetupRewards({slots.singleReward}, rewards, isTaken);
    if (rewards.size() > 1) SetupRewards(slots.multipleRewards, rewards, isTaken);
}

}  // namespace

void SeasonPassTierPreviewSlot::RewardsSetupConfig::Describe(engine::Descriptor<RewardsSetupConfig>& d) {
    d.RequiredFields<&RewardsSetupConfig::singleReward, &RewardsSetupConfig::multipleRewards,
                     &RewardsSetupConfig::multipleRewardsSwitch>();
}

void SeasonPassTierPreviewSlot::Describe(engine::Descriptor<SeasonPassTierPreviewSlot>& d) {
    using Slot = SeasonPassTierPreviewSlot;
    d.RequiredFields<&Slot::_required, &Slot::_normalRewardsConfig, &Slot::_premiumRewardsConfig,
                     &Slot::_reachedSwitch, &Slot::_progressBarBackground, &Slot::_progressBarForeground>();
}

void SeasonPassTierPreviewSlot::Setup(const game::model::SeasonPassTier& tier,
                                      const game::model::SeasonPassTier* previousTier) {
    const auto* const pass = MySeasonPass();
    _required->SetText(tier.points);
    // Unknown points never count as reached, not even for a tier at 0 points, although the bar
    // below treats them as 0.
    _reachedSwitch->SetState(pass && pass->points && pass->points->Value() >= tier.points);
    // The first tier's piece starts at 0. Between tiers at 200 and 400, 250 points fill a quarter.
    FillBar(*_progressBarBackground, *_progressBarForeground, previousTier ? previousTier->points : 0,
            tier.points, MySeasonPoints());
    ShowRewards(_normalRewardsConfig, tier.GetRewards(false), pass && pass->IsTaken(tier.no, false));
    ShowRewards(_premiumRewardsConfig, tier.GetRewards(true), pass && pass->IsTaken(tier.no, true));
    // Comes last, so an inactive slot appears with its contents already in place.
    Owner().SetActive(true);
}

}  // namespace client
