/*
 * Shows both guilds with their scores, then hands the rewards to `ShowRewards`, which packs them
 * into a fixed set of rows without gaps.
 */
#include "client/battle/preview/BattleRewardsPanel.h"

#include "client/core/GuildLookup.h"

namespace client {

void BattleRewardsPanel::Describe(engine::Descriptor<BattleRewardsPanel>& d) {
    using Panel = BattleRewardsPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_guildName1, &Panel::_guildName2, &Panel::_score1, &Panel::_score2,
                     &Panel::_guildBanner1, &Panel::_guildBanner2, &Panel::_rewardsSlots>();
}

void BattleRewardsPanel::Setup(const BattleRewardsPanelConfig& config) {
    HomePopup::Setup(config);
    _guildName1->SetText(GuildNameOf(config.guildId1));
    _guildName2->SetText(GuildNameOf(config.guildId2));
    _score1->SetText(config.score1);
    _score2->SetText(config.score2);
    _guildBanner1->Setup(config.guildId1);
    _guildBanner2->Setup(config.guildId2);
    ShowRewards(config.rewards);
}

void BattleRewardsPanel::ShowRewards(const game::model::GiftDetails::Rewards& rewards) const {
    std::size_t row = 0;
    for (std::size_t way = 0; way < rewards.size(); ++way) {
        const auto& reward = rewards[way];
        // `row` advances only when a reward is shown, while `way` keeps counting, because it
        // selects the picture. If only ways 1 and 2 brought something, they fill rows 0 and 1 but
        // keep their numbers. Rewards beyond the last row are dropped.
        if (!reward || !reward->HasAnyRewards() || row >= _rewardsSlots.size()) continue;
        _rewardsSlots[row]->Owner().SetActive(true);
        _rewardsSlots[row++]->Setup(*reward, static_cast<int>(way));
    }
    // Continues from the first unused row, so rows filled by an earlier call don't stay visible.
    for (; row < _rewardsSlots.size(); ++row) _rewardsSlots[row]->Owner().SetActive(false);
}

}  // namespace client
