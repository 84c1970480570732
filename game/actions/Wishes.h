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

private:
    struct Wish {
        Ask ask;
        ResultCallback onAnswer;
    };

    void AskNext();

    Gameplay& _gameplay;
    std::vector<Wish> _wishes;
    /// Lives as long as its request.
    std::weak_ptr<const Wish> _onItsWay;
};

}  // namespace game
