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

/// The season pass: where the player stands, what each tier brings, and what the premium pass would add.
/// While the next special reward lies further down the list, it shows at its end and leads there.
class SeasonPassPanel final
    : public GamePanel,
      public framework::Listens<game::model::Player, game::model::Season, game::model::PlayersSeasonRanking,
                                framework::LocalizationChangedEvent> {
public:
    static void Describe(engine::Descriptor<SeasonPassPanel>& d);

    PanelType Type() const override { return PanelType::SeasonPassPanel; }
    void RequestRefreshedData() override;

    void OnEvent(const game::model::Player&) override { Setup(); }
    void OnEvent(const game::model::Season&) override { Setup(); }
    /// It may have been asked for before, when the panel was open for the last time.
    void OnEvent(const game::model::PlayersSeasonRanking&) override { _waiting->Hide(); }
    void OnEvent(const framework::LocalizationChangedEvent&) override { ShowSpecialTier(); }

    void OnScrollValueChanged() { UpdateSpecialTierSlot(); }
    void OnSpecialTierClick();
    void OnClickBuyPass();

    /// The kind of reward, in the player's language. Empty for those that are nothing special.
    static std::string GetRewardInfo(const game::model::ItemConfig* reward);

private:
    void OnEnable() override;
    void OnDisable() override;

    void Setup();
    void UpdateProgress() const;
    void MarkAsSeen() const;
    /// To the first reward that waits for the player, or else to the next one.
    void ScrollToPlayer();
    void UpdateSpecialTierSlot();
    void ShowSpecialTier() const;

    engine::Ref<framework::RecycledSlots> _slots;
    engine::Ref<framework::TextSetter> _points;
    engine::Ref<framework::MultiSwitch> _havePremiumPassSwitch;
    /// The piece of the bar before the first tier.
    engine::Ref<engine::Node> _progressBarBackground;
    engine::Ref<engine::Node> _progressBarForeground;
    engine::Ref<framework::MultiSwitch> _tabs;
    /// In the players' ranking.
    engine::Ref<WaitingSign> _waiting;
    engine::Ref<framework::TextSetter> _specialTierLabel;
    engine::Ref<ItemSlot> _specialTierReward;
    engine::Ref<framework::MultiSwitch> _specialTierSwitch;

    game::model::StaticSeasonPass::Tiers _tiers;
    /// Null when no special reward lies ahead.
    std::shared_ptr<const game::model::SeasonPassTier> _specialTier;
};

}  // namespace client
