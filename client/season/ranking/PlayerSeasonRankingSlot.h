#pragma once

#include "client/banners/GuildBanner.h"
#include "client/heroes/UserAvatar.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// A player's row in the season's player ranking, with the rewards for the place.
class PlayerSeasonRankingSlot final : public engine::Component {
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
    OnRewardsShowed _onRewardsShowed;
};

}  // namespace client
