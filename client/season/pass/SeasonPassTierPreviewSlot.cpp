#include "client/season/pass/SeasonPassTierPreviewSlot.h"

#include "client/rewards/RewardSlots.h"
#include "client/season/pass/SeasonPassState.h"
#include "game/model/SeasonPass.h"

namespace client {
namespace {

void ShowRewards(const SeasonPassTierPreviewSlot::RewardsSetupConfig& slots,
                 const game::model::Reward* reward, bool isTaken) {
    const auto rewards = reward ? reward->Get() : game::model::ItemConfigs();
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

void SeasonPassTierPreviewSlot::Setup(const game::model::SeasonPassTier* tier,
                                      const game::model::SeasonPassTier* previousTier) {
    const auto* const pass = MySeasonPass();
    const std::int32_t required = tier ? tier->points : 0;
    const std::int32_t no = tier ? tier->no : 0;
    _required->SetText(required);
    _reachedSwitch->SetState(tier && pass && pass->points && pass->points->Value() >= required);
    FillBar(*_progressBarBackground, *_progressBarForeground, previousTier ? previousTier->points : 0,
            required, MySeasonPoints());
    ShowRewards(_normalRewardsConfig, tier ? tier->normalRewards.get() : nullptr,
                pass && pass->IsTaken(no, false));
    ShowRewards(_premiumRewardsConfig, tier ? tier->premiumRewards.get() : nullptr,
                pass && pass->IsTaken(no, true));
    Owner().SetActive(true);
}

}  // namespace client
