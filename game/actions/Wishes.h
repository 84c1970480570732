#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "game/actions/Actions.h"

namespace game {

/// Questions that nobody waits for, such as those of each row in a long list. Requests go out one at a time,
/// so all of these together would hold up whatever the player does next. Here only one is on its way, the
/// latest comes next, and each looks first whether its answer is still needed.
///
///     const auto ask = [this, game, id](const game::ResultCallback& onAnswer) {
///         if (IsActiveAndEnabled() && id == _shown) game->playerActions.GetPlayerProfile(id, onAnswer);
///     };
///     game->wishes.Add(framework::Bind(this, ask));
class Wishes {
public:
    /// Sends one request with this callback, or nothing.
    using Ask = std::function<void(const ResultCallback& onAnswer)>;

    explicit Wishes(Gameplay& gameplay) : _gameplay(gameplay) {}

    /// May ask within the call. After a lost connection it asks again, as everybody whose turn is still to
    /// come.
    void Add(Ask ask, ResultCallback onAnswer = {});

    /// For `Actions`: lets the wish that is just sending its question try again after so many seconds. False
    /// when there is none.
    bool PutOff(double seconds);

    /// For what a login asks for once, and nobody else would ask for again: when it is refused, it comes
    /// again after a while, and then less and less often.
    void Need(const Ask& ask) { Need(ask, SECONDS_AFTER_REFUSAL); }
    /// Likewise, but sends the first question at once.
    void NeedNow(const Ask& ask) { ask(OrAgain(ask, SECONDS_AFTER_REFUSAL)); }
    /// The next login asks anew.
    void ForgetNeeds() { _login = std::make_shared<int>(); }

private:
    struct Wish {
        Ask ask;
        ResultCallback onAnswer;
        /// With its connection.
        bool wasLost = false;
    };

    static constexpr float SECONDS_AFTER_REFUSAL = 30;

    void Add(Wish wish);
    void AskNext();
    void Need(const Ask& ask, float secondsAfterRefusal);
    ResultCallback OrAgain(const Ask& ask, float seconds);

    Gameplay& _gameplay;
    std::vector<Wish> _wishes;
    /// Lives as long as its request.
    std::weak_ptr<const Wish> _onItsWay;
    /// While it sends its question.
    std::weak_ptr<const Wish> _asking;
    /// Lives as long as what it needs is asked for.
    std::shared_ptr<const int> _login = std::make_shared<int>();
};

}  // namespace game
