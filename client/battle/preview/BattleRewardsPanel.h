#pragma once

#include "client/banners/GuildBanner.h"
#include "client/battle/preview/BattleRewards.h"
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/HomePopup.h"

namespace client {

/// Shows what the player has earned in a finished battle, and for what. Not in use yet: the mailbox would
/// open it for battle reports, but doesn't contain any.
class BattleRewardsPanel final : public HomePopup<BattleRewardsPanelConfig> {
public:
    static void Describe(engine::Descriptor<BattleRewardsPanel>& d);

    PanelType Type() const override { return PanelType::BattleRewards; }

private:
    void Setup(const BattleRewardsPanelConfig& config) override;
    void ShowRewards(const game::model::GiftDetails::Rewards& rewards) const;

    engine::Ref<engine::Label> _guildName1;
    engine::Ref<engine::Label> _guildName2;
    engine::Ref<framework::TextSetter> _score1;
    engine::Ref<framework::TextSetter> _score2;
    engine::Ref<GuildBanner> _guildBanner1;
    engine::Ref<GuildBanner> _guildBanner2;
    /// Rows without a reward are hidden.
    std::vector<engine::Ref<BattleRewards>> _rewardsSlots;
};

}  // namespace client
