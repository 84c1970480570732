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

/// Most actions accept an empty callback.
using Callback = std::function<void()>;
/// `success` is false if the request has failed, for example because the server refused it.
using ResultCallback = std::function<void(bool success)>;

/// Base class of the groups of actions in `Gameplay`. Most actions send a request, and the server's response
/// then updates the state tree. Changes that the player should see at once are made before the response.
class Actions {
public:
    Actions(Gameplay& gameplay, Game& game) : _gameplay(gameplay), _game(game) {}
    Actions(const Actions&) = delete;
    Actions& operator=(const Actions&) = delete;

    void Initialize(framework::ILogger& logger) { _logger = logger.GetWrapper("ACTIONS"); }

protected:
    ~Actions() = default;

    /// Sends a request. `onFinish` is called after the response has been merged into the state tree, but
    /// never if the request is dropped.
    void Send(NetworkMessage message, ResultCallback onFinish = {}) const;
    /// Like `Send`, except for a background request that has repeatedly gone unanswered: until a pause is
    /// over, `BackgroundRequests::Postpone` puts it off or drops it.
    void SendOrPostpone(NetworkMessage message, ResultCallback onFinish) const;

    model::Root& Data() const;

    /// For sending a lost request again: returns a function that calls `action` only if the same player is
    /// logged in by then.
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
