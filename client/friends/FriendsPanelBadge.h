#pragma once

#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Events.h"
#include "game/model/FacebookFriends.h"
#include "game/model/Player.h"

namespace client {

/// Marks the way to the player's friends: a reward for having so many comes before how many are new.
class FriendsPanelBadge final
    : public engine::Component,
      public framework::Listens<game::model::Player, game::model::FriendsPanelSeenEventData,
                                game::model::FacebookFriends> {
public:
    static void Describe(engine::Descriptor<FriendsPanelBadge>& d);

    void Refresh();

    void OnEvent(const game::model::Player&) override { Refresh(); }
    void OnEvent(const game::model::FriendsPanelSeenEventData&) override { Refresh(); }
    void OnEvent(const game::model::FacebookFriends&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    engine::Ref<framework::MultiSwitch> _newFriendsSwitch;
    engine::Ref<framework::MultiSwitch> _rewardToClaimSwitch;
    engine::Ref<framework::TextSetter> _newFriendsCount;
};

}  // namespace client
