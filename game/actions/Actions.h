#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "framework/core/ILogger.h"
#include "game/model/Events.h"
#include "game/model/Root.h"
#include "game/network/NetworkMessage.h"

namespace game {

class Game;
class Gameplay;

/// Callers may leave callbacks out.
using Callback = std::function<void()>;
/// Takes whether the server agreed.
using ResultCallback = std::function<void(bool success)>;

/// What the groups of player actions share. An action checks whether it makes sense, changes the state tree
/// where the player has to see it at once, and sends its request; the rest comes with the server's answer.
class Actions {
public:
    Actions(Gameplay& gameplay, Game& game) : _gameplay(gameplay), _game(game) {}
    Actions(const Actions&) = delete;
    Actions& operator=(const Actions&) = delete;

    void Initialize(framework::ILogger& logger) { _logger = logger.GetWrapper("ACTIONS"); }

protected:
    ~Actions() = default;

    /// The callback comes after the answer has been merged.
    void Send(NetworkMessage message, ResultCallback onFinish = {}) const;
    /// The same for a question that may come from `wishes`: there it is put off once it has ended more than
    /// one connection.
    void Ask(NetworkMessage message, ResultCallback onFinish) const;

    model::Root& Data() const;

    /// For what is sent again after its answer got lost: it isn't for somebody else who plays by then.
    Callback ForSamePlayer(Callback action) const;

    void LogInfo(std::string_view text) const;
    void LogWarning(std::string_view text, const std::vector<std::string>& additionalInfo = {}) const;
    void LogError(std::string_view text) const;

    template <class... Args>
    static void Call(const std::function<void(Args...)>& callback, std::type_identity_t<Args>... args) {
        if (callback) callback(args...);
    }

    Gameplay& _gameplay;
    Game& _game;

private:
    std::unique_ptr<framework::ILogger> _logger;
};

}  // namespace game
