#pragma once

#include "client/core/HomePopup.h"
#include "client/core/SeasonPassConfigs.h"
#include "client/rewards/RewardsGrid.h"
#include "engine/canvas/Label.h"

namespace client {

/// Gives the player, all at once, the rewards from battles or from the season pass that they earned but
/// didn't claim in time.
class SeasonPassRewardsPopup final : public HomePopup<SeasonPassRewardsPopupConfig> {
public:
    static void Describe(engine::Descriptor<SeasonPassRewardsPopup>& d);

    PanelType Type() const override { return PanelType::SeasonRewardsPopup; }

    void Claim();

    void OnAndroidBackButton() override {
        if (IsBackKeyMeant()) Claim();
    }

    /// Returns the skins, followed by the sums of gems, energy and XP. Other kinds are left out.
    static game::model::ItemConfigs JoinItemConfigs(const game::model::ItemConfigs& items);

private:
    void Setup(const SeasonPassRewardsPopupConfig& config) override;

    engine::Ref<RewardsGrid> _rewards;
    engine::Ref<engine::Label> _label;
    engine::Ref<engine::Label> _description;

    /// The ids of the gifts, because reloading the game's data may replace the gifts themselves.
    std::vector<std::int64_t> _giftIds;
};

}  // namespace client
