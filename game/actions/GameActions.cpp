/*
 * Passes calls on to `Game` and sends a few one-off requests. A start fetches the static data
 * first and then logs the player in, unless another start has begun meanwhile. Where the result
 * lands in the state tree, `Gameplay::With` holds the callback back until the data has normally
 * arrived.
 */
#include "game/actions/GameActions.h"

#include "game/actions/Game.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/network/NetworkSettings.h"
#include "game/network/Requests.h"

namespace game {

void GameActions::Start(std::shared_ptr<const framework::IEventData> customFinishEvent, Callback onFinish) {
    // The number is taken before the download begins. If start 3 is still downloading when another
    // takes number 4, the check fails for 3, and its login is skipped.
    _gameplay.serverActions.DownloadStaticData([=, this, start = _game.BeginStart()] {
        if (_game.IsLastStart(start))
            _gameplay.playerActions.CreateOrLoginPlayer(customFinishEvent, onFinish);
    });
}

void GameActions::Restart() {
    _game.Restart();
}

void GameActions::StopTutorial() {
    _game.StopTutorial();
}

void GameActions::GetStartupConfig(ResultCallback onFinished) {
    Send(Requests::StartupConfigMessage(),
         _gameplay.With(&model::Root::staticGameSettings, std::move(onFinished)));
}

void GameActions::ResetNetworkSettings() {
    _game.NetworkClient().NetworkSettings().Reset();
    _game.NetworkClient().RecreateClient("resetting network settings");
}

void GameActions::SaveTutorialStep(std::optional<std::int32_t> restoreState, ResultCallback onFinished) {
    Send(Requests::SaveTutorialStepMessage(restoreState), std::move(onFinished));
}

void GameActions::SendPushNotificationToken(std::string_view token, ResultCallback onFinished) {
    // Copies the token, because the stored function can run after the caller's `string_view` has
    // become invalid.
    _gameplay.backgroundRequests.Add(
        [this, token = std::string(token)](const ResultCallback& onAnswer) {
            SendOrPostpone(Requests::PlayerSendNotificationTokenMessage(token), onAnswer);
        },
        std::move(onFinished));
}

void GameActions::RateGame(std::string_view email, std::string_view message, std::int32_t stars,
                           ResultCallback onFinished) {
    // Only an actual rating is rewarded with energy; `stars` is negative if the player declines.
    if (stars >= 0) onFinished = _gameplay.With(&model::Root::player, std::move(onFinished));
    // With 0 stars, `onFinished` still waits for the player's data; with -1 it gets the status
    // directly.
    Send(Requests::RateGameMessage(email, message, stars), std::move(onFinished));
}

}  // namespace game
