#pragma once

#include "client/banners/GuildBanner.h"
#include "client/heroes/HeroAvatar.h"
#include "client/heroes/LastOnlineTimeIndicator.h"
#include "client/heroes/UserAvatar.h"
#include "game/model/PlayersInfo.h"

namespace client {

/// A friend who plays the game, and when they last did.
class FriendSlot final : public Refreshed<game::model::PlayersInfo> {
public:
    static void Describe(engine::Descriptor<FriendSlot>& d);

    void Setup(std::int64_t playerId);
    void UpdateTime();

    void Refresh() override;

private:
    void OnEnable() override;

    void RequestProfile();
    void UpdatePlayerInfo();

    engine::Ref<UserAvatar> _userAvatar;
    engine::Ref<HeroAvatar> _heroAvatar;
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<engine::Label> _name;
    engine::Ref<LastOnlineTimeIndicator> _time;

    std::int64_t _playerId = 0;
    /// When the friend last played; 0 if unknown.
    std::int64_t _timestamp = 0;
};

}  // namespace client
