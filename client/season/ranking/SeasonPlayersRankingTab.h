#pragma once

#include "client/season/ranking/PlayerSeasonRankingSlot.h"
#include "framework/core/Listens.h"
#include "framework/ui/RecycledSlots.h"

namespace game::model {
class PlayersSeasonRanking;
}

namespace client {

/// The players of the season with the most points, and why the player may not be among them. The panel that
/// it lies on asks the server for them.
class SeasonPlayersRankingTab final : public engine::Component,
                                      public framework::Listens<game::model::PlayersSeasonRanking> {
public:
    static void Describe(engine::Descriptor<SeasonPlayersRankingTab>& d);

    void OnEvent(const game::model::PlayersSeasonRanking& seasonRanking) override { Setup(&seasonRanking); }

    void DisableRewardsTooltip(int slotNo);

private:
    void OnEnable() override;
    void OnDisable() override;

    void Setup(const game::model::PlayersSeasonRanking* seasonRanking);

    engine::Ref<framework::RecycledSlots> _playersRanking;
    /// The player's points don't all count for the ranking.
    engine::Ref<framework::MultiSwitch> _rankingBlocked;
    engine::Ref<framework::MultiSwitch> _noRankingPointsSwitch;

    /// Until the player opens or closes any rewards, those of the winner are open.
    bool _isFirstLook = false;
    /// The list has been scrolled to the player's place.
    bool _hasShownMe = false;
};

}  // namespace client
