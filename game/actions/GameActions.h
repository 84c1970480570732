#pragma once

#include <optional>

#include "game/actions/Actions.h"

namespace game {

/// Starts and restarts the game, and sends a few requests that fit no other group.
class GameActions final : public Actions {
public:
    using Actions::Actions;

    /// Takes the game from an open connection to a logged-in player: downloads the static data unless the
    /// state tree already contains their latest version, then logs in. If no token is stored, the game enters
    /// the state `CreatePlayer` instead. `customFinishEvent`, if there is one, replaces the event for the
    /// state `PlayerLoggedIn`.
    void Start(std::shared_ptr<const framework::IEventData> customFinishEvent = nullptr,
               Callback onFinish = {});
    /// Clears the state tree and starts over with the loading screen.
    void Restart();
    void StopTutorial();
    void GetStartupConfig(ResultCallback onFinished);
    /// Reads from the settings which server to use, and connects to it.
    void ResetNetworkSettings();

    void SaveTutorialStep(std::optional<std::int32_t> restoreState, ResultCallback onFinished = {});
    void SendPushNotificationToken(std::string_view token, ResultCallback onFinished);
    void RateGame(std::string_view email, std::string_view message, std::int32_t stars,
                  ResultCallback onFinished);
};

}  // namespace game
