#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "game/actions/Actions.h"

namespace game {

/// A queue of requests that the player usually isn't waiting for, such as those for each row of a long list.
/// Requests are sent one at a time, so all of these together would hold up the player's next action. From
/// this queue, only one request is pending at a time, and the newest is sent next. Each can check first
/// whether its result is still needed.
///
///     const auto send = [this, game, id](const game::ResultCallback& onAnswer) {
///         if (IsActiveAndEnabled() && id == _shown) game->playerActions.GetPlayerProfile(id, onAnswer);
///     };
///     game->backgroundRequests.Add(framework::Bind(this, send));
class BackgroundRequests {
public:
    /// Sends one request with `onAnswer` as its callback, or does nothing if the result is no longer needed.
    using SendFunction = std::function<void(const ResultCallback& onAnswer)>;

    explicit BackgroundRequests(Gameplay& gameplay) : _gameplay(gameplay) {}

    /// May call `send` before returning. If the request is lost with the connection, `send` is called again
    /// later.
    void Add(SendFunction send, ResultCallback onAnswer = {});

    /// `Actions` calls this when a request has to wait for `seconds`. Returns true if the request comes from
    /// this queue; it must then not be sent now. If it has already been lost with a connection once, it is
    /// queued again after that time, otherwise it is dropped.
    bool Postpone(double seconds);

    /// For requests that are part of a login. If the server refuses one, it is sent again after a while, and
    /// then less and less often.
    void AddWithRetries(const SendFunction& send) { AddWithRetries(send, SECONDS_AFTER_REFUSAL); }
    /// Like `AddWithRetries`, but the first request doesn't wait for its turn in this queue.
    void SendWithRetries(const SendFunction& send) { send(RetryIfRefused(send, SECONDS_AFTER_REFUSAL)); }
    /// Stops repeating refused requests, and drops those of `AddWithRetries` that are still queued, because
    /// the next login makes them again.
    void StopRetries() { _login = std::make_shared<int>(); }

private:
    struct Entry {
        SendFunction send;
        ResultCallback onAnswer;
        /// Whether its request was lost with the connection.
        bool wasLost = false;
    };

    static constexpr float SECONDS_AFTER_REFUSAL = 30;

    void Add(Entry entry);
    void SendNext();
    void AddWithRetries(const SendFunction& send, float secondsAfterRefusal);
    ResultCallback RetryIfRefused(const SendFunction& send, float seconds);

    Gameplay& _gameplay;
    std::vector<Entry> _entries;
    /// The entry whose request is pending. Expires when neither callback of the request can be called any
    /// more.
    std::weak_ptr<const Entry> _pending;
    /// The entry whose `send` is running right now.
    std::weak_ptr<const Entry> _sending;
    /// Identifies the current login. `StopRetries` replaces it, so that requests for earlier logins aren't
    /// sent any more.
    std::shared_ptr<const int> _login = std::make_shared<int>();
};

}  // namespace game
