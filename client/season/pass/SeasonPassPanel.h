#pragma once

#include "client/core/GamePanel.h"
#include "client/core/WaitingSign.h"
#include "client/rewards/ItemSlot.h"
#include "framework/core/Listens.h"
#include "framework/core/LocalizationChangedEvent.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/RecycledSlots.h"
#include "framework/ui/TextSetter.h"
#include "game/model/SeasonPass.h"

namespace game::model {
class Player;
class PlayersSeasonRanking;
class Season;
}  // namespace game::model

namespace client {

/// The season pass: the player's points, and the normal and the premium rewards of each tier. If there are
/// unclaimed special rewards further down the list, the next one is also shown below the list, and a tap
/// scrolls to it.
class SeasonPassPanel final
    : public GamePanel,
      public framework::Listens<game::model::Player, game::model::Season, game::model::StaticSeasonPass,
                                game::model::PlayersSeasonRanking, framework::LocalizationChangedEvent> {
public:
    static void Describe(engine::Descriptor<SeasonPassPanel>& d);

    PanelType Type() const override { return PanelType::SeasonPassPanel; }
    void RequestRefreshedData() override;

    void OnEvent(const game::model::Player&) override { Setup(); }
    void OnEvent(const game::model::Season&) override { Setup(); }
    void OnEvent(const game::model::StaticSeasonPass&) override { Setup(); }
    /// Hides the waiting sign for any new ranking, even one that was requested the last time the panel was
    /// open.
    void OnEvent(const game::model::PlayersSeasonRanking&) override { _waiting->Hide(); }
    void OnEvent(const framework::LocalizationChangedEvent&) override { ShowSpecialTier(); }

    void OnScrollValueChanged() { UpdateSpecialTierSlot(); }
    void OnSpecialTierClick();
    void OnClickBuyPass();

    /// Returns the reward's kind in the player's language. Empty for rewards whose kind has no text.
    static std::string GetRewardInfo(const game::model::ItemConfig* reward);

private:
    void OnEnable() override;
    void OnDisable() override;

    void Setup();
    void UpdateProgress() const;
    void MarkAsSeen() const;
    /// Scrolls to the first tier with rewards to claim. Without one, scrolls to the next tier to reach, or to
    /// the last tier if all have been reached.
    void ScrollToPlayer();
    void UpdateSpecialTierSlot();
    void ShowSpecialTier() const;

    engine::Ref<framework::RecycledSlots> _slots;
    engine::Ref<framework::TextSetter> _points;
    engine::Ref<framework::MultiSwitch> _havePremiumPassSwitch;
    /// The section of the progress bar before the first tier.
    engine::Ref<engine::Node> _progressBarBackground;
    engine::Ref<engine::Node> _progressBarForeground;
    engine::Ref<framework::MultiSwitch> _tabs;
    /// The waiting sign on the tab with the player ranking.
    engine::Ref<WaitingSign> _waiting;
    engine::Ref<framework::TextSetter> _specialTierLabel;
    engine::Ref<ItemSlot> _specialTierReward;
    engine::Ref<framework::MultiSwitch> _specialTierSwitch;

    game::model::StaticSeasonPass::Tiers _tiers;
    /// The first special tier below the visible part of the list whose premium rewards haven't been claimed.
    /// Null if there is none.
    std::shared_ptr<const game::model::SeasonPassTier> _specialTier;
};

}  // namespace client
