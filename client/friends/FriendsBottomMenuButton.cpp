/*
 * Decides at the moment of the tap which friends panel to open, and lets the tap through while the
 * settings aren't loaded, since only loaded ones can disable it.
 */
#include "client/friends/FriendsBottomMenuButton.h"

#include "client/core/PanelsManager.h"
#include "client/friends/FacebookConnection.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client {

void FriendsBottomMenuButton::OnClick() {
    const auto* const settings = GameServices::Data(&game::model::Root::staticGameSettings);
    if (settings && !settings->friendsTabEnabled) return;
    PanelsManager::Show(FacebookConnection::IsLinked() ? PanelType::FriendsPanel
                                                       : PanelType::FacebookConnectPanel);
}

}  // namespace client
