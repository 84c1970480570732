#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "client/core/PanelsManager.h"

namespace client {

/// A panel in one of its states, for screenshots of the whole game and for tests.
struct PanelPicture {
    PanelType type;
    /// Distinguishes the states of one panel.
    std::string_view name = {};
    /// Opens the panel, starting at the home screen. If null, the panel is opened without a configuration.
    void (*open)() = nullptr;
    /// How long to wait for the panel's animations to end.
    float seconds = 1;

    /// The panel's type and `name`, such as "ServerMaintenance-upcoming".
    std::string Name() const;
};

/// Returns the pictures of a folder's panels, in all states worth seeing. Each of these functions is in the
/// `...Pictures.cpp` of its folder.
using PicturesOfFolder = std::span<const PanelPicture>();
PicturesOfFolder AccountPictures, BattlePictures, ChatPictures, DailyRewardsPictures, EventsPictures,
    FoundingPictures, FriendsPictures, GiftsPictures, GuildPictures, HomePictures, NoticesPictures,
    ProfilesPictures, RewardsPictures, SeasonPassPictures, SeasonPictures, SeasonRankingPictures,
    SeasonRewardsPictures, ShopPictures, StartPictures, TrainingPictures, WardrobePictures;

/// Applies an update in JSON as if the server had sent it. The changes remain for the following pictures,
/// until the next login. Only the player's own values are restored before each picture.
void SimulateUpdate(const std::string& update);
/// Calls `then` when the game has processed the update. For panels that read the data only when they open.
void SimulateUpdate(const std::string& update, void (*then)());
/// Calls `act` about a second after the panel has opened and the server has answered all requests. The
/// picture is taken afterwards.
void WhenReady(PanelType type, std::function<void()> act);
/// Like the function above, but passes the panel to `act`.
template <class TPanel>
void WhenReady(PanelType type, const auto& act) {
    WhenReady(type, [type, act] { act(*PanelsManager::GetShowedPanel<TPanel>(type)); });
}
/// Whether everything passed to `WhenReady` has been called.
bool IsAllDone();

}  // namespace client
