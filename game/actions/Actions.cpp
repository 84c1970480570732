#include "game/actions/Actions.h"

#include "game/actions/Game.h"

namespace game {

void Actions::Send(NetworkMessage message, ResultCallback onFinish) const {
    _game.NetworkClient().SendMessage(std::move(message), std::move(onFinish));
}

model::Root& Actions::Data() const {
    return _game.DataWarehouse().Data();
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
