#include "game/actions/Actions.h"

#include "game/actions/Game.h"
#include "game/model/Player.h"

namespace game {

void Actions::Send(NetworkMessage message, ResultCallback onFinish) const {
    _game.NetworkClient().SendMessage(std::move(message), std::move(onFinish));
}

model::Root& Actions::Data() const {
    return _game.DataWarehouse().Data();
}

Callback Actions::ForSamePlayer(Callback action) const {
    const auto playerId = [this] { return Data().player ? framework::ValueOf(Data().player->id) : 0; };
    return [playerId, former = playerId(), action = std::move(action)] {
        if (playerId() == former) action();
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
