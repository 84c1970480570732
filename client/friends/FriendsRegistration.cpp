/*
 * Passes the friends components to the type registry in one call, so a component added to this
 * group needs its header and its name here too.
 */
#include "client/core/Registration.h"

#include "client/friends/FacebookConnectPanel.h"
#include "client/friends/FriendCodePanel.h"
#include "client/friends/FriendSlot.h"
#include "client/friends/FriendsBottomMenuButton.h"
#include "client/friends/FriendsPanel.h"
#include "client/friends/FriendsPanelBadge.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterFriends(engine::TypeRegistry& types) {
    types.Add<FacebookConnectPanel, FriendCodePanel, FriendsBottomMenuButton, FriendSlot, FriendsPanel,
              FriendsPanelBadge>();
}

}  // namespace client
