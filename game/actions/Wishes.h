#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "game/actions/Actions.h"

namespace game {

/// A queue of requests that the player isn't waiting for, such as those for each row of a long list. Requests
/// are sent one at a time, so all of these together would hold up the player's next action. From this queue,
/// only one request is pending at a time, and the newest is sent next. Each wish, as the entries are called,
/// can check first whether its result is still needed.
///
///     const auto ask = [this, game, id](const game::ResultCallback& onAnswer) {
///         if (IsActiveAndEnabled() && id == _shown) game->playerActions.GetPlayerProfile(id, onAnswer);
///     };
///     game->wishes.Add(framework::Bind(this, ask));
class Wishes {
public:
    /// Sends one request with `onAnswer` as its callback, or nothing.
    using Ask = std::function<void(const ResultCallback& onAnswer)>;

    explicit Wishes(Gameplay& gameplay) : _gameplay(gameplay) {}

    /// May call `ask` before returning. If the request is lost with the connection, `ask` is called again
    /// later.
    void Add(Ask ask, ResultCallback onAnswer = {});

    /// For `Actions`, to be called instead of sending the request of a wish whose `ask` is running. If the
    /// wish was lost with a connection before, it is added again after `seconds`, otherwise it is dropped.
    /// Returns false if no `ask` is running.
    bool PutOff(double seconds);

    /// For requests that are only made once after each login. If the server refuses such a request, it is
    /// sent again after a while, and then less and less often.
    void Need(const Ask& ask) { Need(ask, SECONDS_AFTER_REFUSAL); }
    /// Like `Need`, but the first request doesn't wait for its turn.
    void NeedNow(const Ask& ask) { ask(OrAgain(ask, SECONDS_AFTER_REFUSAL)); }
    /// Stops repeating the requests of `Need` and `NeedNow`, because the next login makes them again.
    void ForgetNeeds() { _login = std::make_shared<int>(); }

private:
    struct Wish {
        Ask ask;
        ResultCallback onAnswer;
        /// Whether its request was lost with the connection.
        bool wasLost = false;
    };

    static constexpr float SECONDS_AFTER_REFUSAL = 30;

    void Add(Wish wish);
    void AskNext();
    void Need(const Ask& ask, float secondsAfterRefusal);
    ResultCallback OrAgain(const Ask& ask, float seconds);

    Gameplay& _gameplay;
    std::vector<Wish> _wishes;
    /// The wish whose request is pending. Expires with the request's callback.
    std::weak_ptr<const Wish> _onItsWay;
    /// The wish whose `ask` is running right now.
    std::weak_ptr<const Wish> _asking;
    /// Identifies the current login. `ForgetNeeds` replaces it, which stops the repetitions of earlier
    /// requests.
    std::shared_ptr<const int> _login = std::make_shared<int>();
};

}  // namespace game
