#pragma once

#include "engine/core/Component.h"
#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "game/actions/Actions.h"

namespace client {

/// Shows that a screen is waiting for the server. It belongs to `widgets/waiting`, which appears only after a
/// moment, so that nothing flashes up if the response is fast. In the meantime, screens show what they
/// already know about the requested data, but don't say yet that there is nothing.
///
///     game->seasonActions.GetLeague(_waiting->Until(Bind<&RankingPanel::OnLeague>(this)));
class WaitingSign final : public engine::Component {
public:
    static void Describe(engine::Descriptor<WaitingSign>&) {}

    /// Shows the sign, and returns a callback for the request that hides the sign and calls `onAnswer`. Only
    /// the latest request counts: responses to earlier ones are ignored. The sign stays hidden if `isKnown`
    /// is true, because known data is only refreshed.
    game::ResultCallback Until(game::ResultCallback onAnswer, bool isKnown = false);
    /// Hides the sign because the data has arrived in another way. `onAnswer` will still be called.
    void Hide();
    /// Hides the sign and ignores the pending response.
    void Stop();

    bool IsWaiting() const { return Owner().IsActiveSelf(); }

private:
    int _latest = 0;
};

}  // namespace client
