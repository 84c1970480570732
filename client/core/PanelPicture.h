#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "client/core/PanelsManager.h"

namespace client {

/// A panel in one of its states, for those who want to look at all of the game.
struct PanelPicture {
    PanelType type;
    /// Tells the states of one panel apart.
    std::string_view name = {};
    /// Leads from the home screen to it. Without one the panel is opened as buttons do it.
    void (*open)() = nullptr;
    /// Until it has come to rest.
    float seconds = 1;

    /// Such as "ServerMaintenance-upcoming".
    std::string Name() const;
};

/// Each folder lists its own panels, in all states worth a look, in its `...Pictures.cpp`.
using PicturesOfFolder = std::span<const PanelPicture>();
PicturesOfFolder AccountPictures, BattlePictures, ChatPictures, DailyRewardsPictures, EventsPictures,
    FoundingPictures, FriendsPictures, GiftsPictures, GuildPictures, HomePictures, NoticesPictures,
    ProfilesPictures, RewardsPictures, SeasonPassPictures, SeasonPictures, SeasonRankingPictures,
    SeasonRewardsPictures, ShopPictures, StartPictures, TrainingPictures, WardrobePictures;

/// An update in JSON, as if it came from the server. What it changes stays so for the pictures that follow,
/// but for the player's own values; after the next login all is as before.
void TellGame(const std::string& update);
/// For panels that look only once: goes on when the game has taken the update in.
void TellGame(const std::string& update, void (*then)());
/// A moment after the panel has appeared and the server has told all about it. The picture is taken
/// afterwards.
void WhenReady(PanelType type, std::function<void()> act);
/// The same for what is done with the panel.
template <class TPanel>
void WhenReady(PanelType type, const auto& act) {
    WhenReady(type, [type, act] { act(*PanelsManager::GetShowedPanel<TPanel>(type)); });
}
/// Nothing of this is still to come.
bool IsAllDone();

}  // namespace client
