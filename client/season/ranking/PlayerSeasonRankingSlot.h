#pragma once

#include "client/banners/GuildBanner.h"
#include "client/heroes/UserAvatar.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// A player's row in the ranking of the season, with what the place is worth.
class PlayerSeasonRankingSlot final : public engine::Component {
public:
    /// Hears the place whose rewards the player has opened or closed.
    using OnRewardsShowed = std::function<void(int place)>;

    static void Describe(engine::Descriptor<PlayerSeasonRankingSlot>& d);

    void Setup(int place, std::int64_t playerId, bool isMyPlayer, bool showRewards,
               OnRewardsShowed onRewardsShowed);

    void ShowRewards();
    /// Closes the rewards of all places but this one.
    void DisableRewardsTooltip(int slotNo);

private:
    void SetupRewards();

    engine::Ref<framework::TextSetter> _place;
    engine::Ref<framework::TextSetter> _points;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<engine::Label> _userName;
    engine::Ref<GuildBanner> _guildBanner;
    /// The place: the first ones have medals.
    engine::Ref<framework::MultiSwitch> _placeSwitch;
    engine::Ref<framework::MultiSwitch> _myPlayer;
    /// Whether there is anything to see.
    engine::Ref<framework::MultiSwitch> _hasRewards;
    engine::Ref<framework::MultiSwitch> _rewardsSwitch;
    engine::Ref<framework::Slots> _rewards;

    int _no = 0;
    OnRewardsShowed _onRewardsShowed;
};

}  // namespace client
