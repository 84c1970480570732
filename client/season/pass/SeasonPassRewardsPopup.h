#pragma once

#include "client/core/HomePopup.h"
#include "client/core/SeasonPassConfigs.h"
#include "client/rewards/RewardsGrid.h"
#include "engine/canvas/Label.h"

namespace client {

/// Hands over what the player had earned and not claimed in time, all at once.
class SeasonPassRewardsPopup final : public HomePopup<SeasonPassRewardsPopupConfig> {
public:
    static void Describe(engine::Descriptor<SeasonPassRewardsPopup>& d);

    PanelType Type() const override { return PanelType::SeasonRewardsPopup; }

    void Claim();

    void OnAndroidBackButton() override {
        if (IsBackKeyMeant()) Claim();
    }

    /// Skins as they come, then the sums of gems, energy and experience. Other kinds are left out.
    static game::model::ItemConfigs JoinItemConfigs(const game::model::ItemConfigs& items);

private:
    void Setup(const SeasonPassRewardsPopupConfig& config) override;

    engine::Ref<RewardsGrid> _rewards;
    engine::Ref<engine::Label> _label;
    engine::Ref<engine::Label> _description;

    /// A reload may empty the gifts and bring them anew.
    std::vector<std::int64_t> _giftIds;
};

}  // namespace client
