#include <string>

#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"

namespace client {
namespace {

/// Shows the friends of a player who has linked their account to Facebook on another device. Each bit that is
/// set in `taken` stands for a claimed reward.
void ShowFriends(const std::string& friends, int taken) {
    SimulateUpdate(R"({"player": {"platform": 4, "fbreward_tkn": )" + std::to_string(taken) +
                   R"(}, "player2facebook": )" + friends + "}");
    PanelsManager::Show(PanelType::FriendsPanel);
}

template <int TAKEN>
void ShowThreeFriends() {
    ShowFriends(R"({"1005": "a", "1016": "b", "1002": "c"})", TAKEN);
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::FacebookConnectPanel},
    {PanelType::FriendCode},
    {PanelType::FriendsPanel, "none", [] { ShowFriends("{}", 0); }},
    {PanelType::FriendsPanel, "", ShowThreeFriends<0>},
    {PanelType::FriendsPanel, "few", ShowThreeFriends<0b0110>},
    {PanelType::FriendsPanel, "all", ShowThreeFriends<0b1110>},
};

}  // namespace

std::span<const PanelPicture> FriendsPictures() {
    return PICTURES;
}

}  // namespace client
