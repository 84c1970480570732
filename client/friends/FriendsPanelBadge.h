#pragma once

#include "client/core/Refreshed.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Events.h"
#include "game/model/FacebookFriends.h"
#include "game/model/Player.h"

namespace client {

/// Marks the friends button if a reward can be claimed; otherwise shows the number of new friends.
class FriendsPanelBadge final : public Refreshed<game::model::Player, game::model::FriendsPanelSeenEventData,
                                                 game::model::FacebookFriends> {
public:
    static void Describe(engine::Descriptor<FriendsPanelBadge>& d);

    void Refresh() override;

private:
    void OnEnable() override;

    engine::Ref<framework::MultiSwitch> _newFriendsSwitch;
    engine::Ref<framework::MultiSwitch> _rewardToClaimSwitch;
    engine::Ref<framework::TextSetter> _newFriendsCount;
};

}  // namespace client
