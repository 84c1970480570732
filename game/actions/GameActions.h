#pragma once

#include <optional>

#include "game/actions/Actions.h"

namespace game {

/// The course of the game itself.
class GameActions final : public Actions {
public:
    using Actions::Actions;

    /// From an open connection to a player who is logged in: loads the static data if they have changed, then
    /// logs in. Without a stored login it ends in the state `CreatePlayer`. A finish event takes the place of
    /// the state `PlayerLoggedIn`.
    void Start(std::shared_ptr<const framework::IEventData> customFinishEvent = nullptr,
               Callback onFinish = {});
    /// Forgets the state tree and begins anew.
    void Restart();
    void StopTutorial();
    void GetStartupConfig(ResultCallback onFinished);
    /// Reads which server to use and connects to that.
    void ResetNetworkSettings();

    void SaveTutorialStep(std::optional<std::int32_t> restoreState, ResultCallback onFinished = {});
    void SendPushNotificationToken(std::string_view token, ResultCallback onFinished);
    void RateGame(std::string_view email, std::string_view message, std::int32_t stars,
                  ResultCallback onFinished);
};

}  // namespace game
