#include "client/friends/FacebookConnection.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Logger.h"
#include "framework/services/social/IFacebook.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client::FacebookConnection {
namespace {

bool IsConnected() {
    const auto* const player = GameServices::Data(&game::model::Root::player);
    return player && player->IsConnectedToFacebook();
}

void Send(std::span<const std::string> ids) {
    // An empty list may be the result of a failure, so it doesn't count as sent.
    const auto remember = [player = MyId(), isKnown = !ids.empty()](bool success) {
        auto* const localData = GameServices::LocalData();
        if (success && isKnown && localData) localData->friendsSentFor = player;
    };
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const auto ask = [game, player = MyId(),
                      ids = std::vector(ids.begin(), ids.end())](const game::ResultCallback& onAnswer) {
        if (player == MyId()) game->socialActions.SendFacebookFriends(ids, onAnswer);
    };
    game->backgroundRequests.Add(ask, remember);
}

void Log(std::string_view text) {
    if (auto* const log = framework::Services::Log()) log->Info(text);
}

}  // namespace

bool IsLinked() {
    const auto* const facebook = GameServices::GetService<framework::IFacebook>();
    return facebook && facebook->IsLoggedIn() && IsConnected();
}

void GetFriends() {
    auto* const facebook = GameServices::GetService<framework::IFacebook>();
    if (!IsConnected()) return Log("player not connected to facebook, not getting friends");
    if (facebook && !facebook->IsLoggedIn())
        return Log("player not logged in to facebook, not getting friends");
    auto* const localData = GameServices::LocalData();
    if (localData && localData->friendsSentFor == MyId()) return Send({});
    if (!facebook) return;
    // Send the list even if it hasn't changed: the sign-in may already have loaded it, while the server
    // doesn't know it yet.
    facebook->GetFriends(false, [](bool, const std::vector<std::string>& friends) { Send(friends); });
}

}  // namespace client::FacebookConnection
