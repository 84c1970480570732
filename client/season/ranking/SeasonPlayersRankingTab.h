#pragma once

#include "client/season/ranking/PlayerSeasonRankingSlot.h"
#include "framework/core/Listens.h"
#include "framework/ui/RecycledSlots.h"

namespace game::model {
class PlayersSeasonRanking;
}

namespace client {

/// The season's best players, and a notice if the player has no place yet or not all of their points count.
/// The panel that contains this tab requests the ranking.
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
    /// On if some of the player's points don't count for the ranking.
    engine::Ref<framework::MultiSwitch> _rankingBlocked;
    engine::Ref<framework::MultiSwitch> _noRankingPointsSwitch;

    /// Whether the winner's rewards open without a tap. They do when the player sees a season's ranking for
    /// the first time, until the player taps the rewards button of any row.
    bool _isFirstLook = false;
    /// Whether the list has already been scrolled to its first position: to the winner if the player hasn't
    /// seen this season's ranking before, otherwise to the player's place.
    bool _hasScrolled = false;
};

}  // namespace client
