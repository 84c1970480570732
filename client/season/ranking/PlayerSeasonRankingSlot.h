#pragma once

#include "client/banners/GuildBanner.h"
#include "client/core/Refreshed.h"
#include "client/heroes/UserAvatar.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"
#include "game/model/PlayersInfo.h"

namespace client {

/// A player's row in the season's player ranking, with the rewards for the place.
class PlayerSeasonRankingSlot final : public Refreshed<game::model::PlayersInfo> {
public:
    /// Called with the row's place whenever the player taps the button that opens and closes its rewards.
    using OnRewardsShowed = std::function<void(int place)>;

    static void Describe(engine::Descriptor<PlayerSeasonRankingSlot>& d);

    void Setup(int place, std::int64_t playerId, bool isMyPlayer, bool showRewards,
               OnRewardsShowed onRewardsShowed);

    void ShowRewards();
    /// Closes this row's rewards, unless its place is `slotNo`.
    void DisableRewardsTooltip(int slotNo);

private:
    /// Shows the player, whose profile may arrive after the ranking.
    void Refresh() override;
    void SetupRewards();

    engine::Ref<framework::TextSetter> _place;
    engine::Ref<framework::TextSetter> _points;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<engine::Label> _userName;
    engine::Ref<GuildBanner> _guildBanner;
    /// Set to the place, as the first places have medals.
    engine::Ref<framework::MultiSwitch> _placeSwitch;
    engine::Ref<framework::MultiSwitch> _myPlayer;
    /// On if there are rewards for the place.
    engine::Ref<framework::MultiSwitch> _hasRewards;
    engine::Ref<framework::MultiSwitch> _rewardsSwitch;
    engine::Ref<framework::Slots> _rewards;

    int _no = 0;
    std::int64_t _playerId = 0;
    OnRewardsShowed _onRewardsShowed;
};

}  // namespace client
