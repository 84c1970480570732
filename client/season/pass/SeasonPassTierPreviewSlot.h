#pragma once

#include "client/rewards/ItemSlot.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class SeasonPassTier;
}

namespace client {

/// A tier in `SeasonPassPreview`.
class SeasonPassTierPreviewSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SeasonPassTierPreviewSlot>& d);

    /// The slots for a tier's rewards. A single reward is shown larger than several.
    struct RewardsSetupConfig {
        static void Describe(engine::Descriptor<RewardsSetupConfig>& d);

        engine::Ref<ItemSlot> singleReward;
        std::vector<engine::Ref<ItemSlot>> multipleRewards;
        /// 0 without rewards, 1 for a single reward, 2 for several.
        engine::Ref<framework::MultiSwitch> multipleRewardsSwitch;
    };

    /// Shows the tier and activates the slot. `previousTier` is null for the first tier.
    void Setup(const game::model::SeasonPassTier& tier, const game::model::SeasonPassTier* previousTier);

private:
    engine::Ref<framework::TextSetter> _required;
    RewardsSetupConfig _normalRewardsConfig;
    RewardsSetupConfig _premiumRewardsConfig;
    engine::Ref<framework::MultiSwitch> _reachedSwitch;
    engine::Ref<engine::Node> _progressBarBackground;
    engine::Ref<engine::Node> _progressBarForeground;
};

}  // namespace client
