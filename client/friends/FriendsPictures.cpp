#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/friends/FriendsRegistration.h"

namespace client {
namespace {

void ShowFriends() {
    // Linked elsewhere, with friends who play.
    TellGame(R"({"player": {"platform": 4}, "player2facebook": {"1005": "a", "1016": "b", "1002": "c"}})");
    PanelsManager::Show(PanelType::FriendsPanel);
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::FacebookConnectPanel},
    {PanelType::FriendCode},
    {PanelType::FriendsPanel, "", ShowFriends},
};

}  // namespace

std::span<const PanelPicture> FriendsPictures() {
    return PICTURES;
}

}  // namespace client
