#pragma once

#include <memory>

#include "client/battle/preview/BattleRewards.h"
#include "client/battle/preview/BattleSummaryChampionAndTankInfo.h"
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/GamePanel.h"
#include "client/rewards/AmountItems.h"

namespace client {

/// Lists everything that can be earned in a battle, with what the player has earned.
class BattleSummaryDetails final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleSummaryDetails>& d);

    void Setup(const game::model::Gift* gift);

private:
    engine::Ref<framework::Slots> _rewards;
};

/// The report of a finished battle. The player collects its rewards here.
class BattleSummaryPanel final : public PanelWith<BattleSummaryPanelConfig> {
public:
    static void Describe(engine::Descriptor<BattleSummaryPanel>& d);

    PanelType Type() const override { return PanelType::BattleSummary; }

    void RequestRefreshedData() override { _info->RequestProfiles(); }
    /// True once the report is gone, usually because the player is collecting its reward: if that brings a
    /// new level, the popup for it waits until this panel has closed.
    bool DelaysNewLevel() const override { return !FindReport(); }

    void Claim();
    void ShowTooltip() { SwitchTooltip(true); }
    void CloseTooltip() { SwitchTooltip(false); }

private:
    void Setup(const BattleSummaryPanelConfig& config) override;
    /// Returns null if the report no longer exists: the player is collecting its reward or has already done
    /// so, perhaps on another device, or it has expired.
    std::shared_ptr<const game::model::Gift> FindReport() const;
    void ShowOutcome(const game::model::Gift* gift) const;
    void ShowRewards(const game::model::Gift* gift) const;
    void ShowReward(game::model::GiftType type, std::int64_t amount) const;
    void SwitchTooltip(bool isShown) const;

    engine::Ref<BattleSummaryChampionAndTankInfo> _info;
    engine::Ref<BattleSummaryDetails> _details;
    /// The battle's day in the season, and the number of days.
    engine::Ref<framework::TextSetter> _skirmishNumber;
    engine::Ref<GuildBanner> _guildBanner1;
    engine::Ref<GuildBanner> _guildBanner2;
    engine::Ref<engine::Label> _guildName1;
    engine::Ref<engine::Label> _guildName2;
    engine::Ref<framework::TextSetter> _score1;
    engine::Ref<framework::TextSetter> _score2;
    engine::Ref<framework::MultiSwitch> _isWinSwitch;
    engine::Ref<XpItem> _xpItem;
    engine::Ref<EnergyItem> _energyItem;
    engine::Ref<GemItem> _gemItem;
    engine::Ref<framework::MultiSwitch> _seasonPointsItem;
    engine::Ref<framework::TextSetter> _seasonPointsAmount;
    engine::Ref<framework::MultiSwitch> _tooltipSwitch;
    engine::Ref<framework::MultiSwitch> _closeTooltipButtonSwitch;

    std::int64_t _giftId = 0;
};

}  // namespace client
