#pragma once

#include "engine/core/Component.h"
#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "game/actions/Actions.h"

namespace client {

/// On a `widgets/waiting`, which says that a screen waits for the server: quietly, and only after a moment,
/// so that a fast answer lets nothing flash up. Until then the screen shows what it knows of the very thing
/// that was asked for, and no "nothing here".
///
///     game->seasonActions.GetRanking(season, _waiting->Until(Bind<&RankingPanel::OnRanking>(this)));
class WaitingSign final : public engine::Component {
public:
    static void Describe(engine::Descriptor<WaitingSign>&) {}

    /// Shows the sign, and hides it before `onAnswer`. Only the latest request counts: who has gone on to
    /// something else doesn't hear of the ones before. What is known already needs no sign to be refreshed.
    game::ResultCallback Until(game::ResultCallback onAnswer, bool isKnown = false);
    /// For what has come another way. The answer still counts.
    void Hide();
    /// For what needs no answer: as if none had been asked for.
    void Stop();

    bool IsWaiting() const { return Owner().IsActiveSelf(); }

private:
    int _latest = 0;
};

}  // namespace client
