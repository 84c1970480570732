/*
 * Answers the error reporter's questions about the player and the server from the local data and
 * the game, with an empty string if the source is missing.
 */
#include "client/services/ErrorLoggerInitializer.h"

#include "client/core/GameServices.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Player.h"

namespace client {

void ErrorLoggerInitializer::Describe(engine::Descriptor<ErrorLoggerInitializer>& d) {
    d.Base<framework::ErrorLoggerInitializer>();
}

void ErrorLoggerInitializer::OnEvent(const game::model::Player& /*player*/) {
    RememberPlayerId();
}

void ErrorLoggerInitializer::Awake() {
    Listen(this);
}

std::string ErrorLoggerInitializer::GetPlayerId() const {
    auto* const localData = GameServices::LocalData();
    // Taken from the local data, so it doesn't depend on the player's model being loaded.
    return localData ? std::to_string(localData->playerId.Get()) : "";
}

std::string ErrorLoggerInitializer::GetPlayerToken() const {
    auto* const localData = GameServices::LocalData();
    return localData ? localData->token.Get().value_or("") : "";
}

std::string ErrorLoggerInitializer::GetBackendUri() const {
    auto* const game = GameServices::Gameplay();
    const std::string server = game ? game->serverActions.GetServerUrl().value_or("") : "";
    // Without this check, an unknown server would give the bare path, which looks like an address
    // but has no host.
    return server.empty() ? "" : server + "unity/logerror/";
}

}  // namespace client
