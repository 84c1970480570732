#include "game/actions/Actions.h"

#include "game/actions/Game.h"
#include "game/model/Player.h"

namespace game {

void Actions::Send(NetworkMessage message, ResultCallback onFinish) const {
    _game.NetworkClient().SendMessage(std::move(message), std::move(onFinish));
}

void Actions::SendOrPostpone(NetworkMessage message, ResultCallback onFinish) const {
    const double pause = _game.NetworkClient().PauseBefore(message);
    if (pause <= 0 || !_gameplay.backgroundRequests.Postpone(pause))
        Send(std::move(message), std::move(onFinish));
}

model::Root& Actions::Data() const {
    return _game.DataWarehouse().Data();
}

Callback Actions::ForSamePlayer(Callback action) const {
    // Take the player's id from the local data: screens that a restart closes may send requests after the
    // state tree has been cleared.
    const LocalDataManager& localData = _game.LocalData();
    return [this, id = localData.playerId.Get(), token = localData.token.Get(), action = std::move(action)] {
        if (!Data().player) return;
        // A new player has no id before the first login, only a token.
        const bool isSame =
            id == 0 ? _game.LocalData().token.Get() == token : framework::ValueOf(Data().player->id) == id;
        if (isSame) action();
    };
}

void Actions::LogInfo(std::string_view text) const {
    if (_logger) _logger->Info(text);
}

void Actions::LogWarning(std::string_view text, const std::vector<std::string>& additionalInfo) const {
    if (_logger) _logger->Warning(text, additionalInfo);
}

void Actions::LogError(std::string_view text) const {
    if (_logger) _logger->Error(text);
}

}  // namespace game
