#pragma once

#include <optional>

#include "engine/core/Node.h"
#include "engine/core/Ref.h"

namespace engine {

/// A press of a finger or a key, and the run that it belongs to: presses that follow each other quickly at
/// about one place. Times are the clock's real ones.
///
/// Screens change under a hasty finger, and its next tap may still be meant for what was there before. Nobody
/// sees something new, decides and taps within 0.35 s. So what is new takes no tap of a run that early if the
/// run has done something elsewhere. Only what the last tap has brought at once, such as the next way back at
/// the same place, takes one after 0.3 s: no double tap has a longer pause. A button that commits the player
/// refuses more:
///
/// - No tap counts that early.
/// - The first tap of a run counts from then on.
/// - The next one may be the second half of a double tap, which takes up to 0.55 s. Later ones count if each
///   had 0.35 s to be decided on.
/// - Who taps faster than that goes on with what he has begun, whatever comes under his finger, until nothing
///   has come of it for 15 seconds. If his run has done nothing at all yet, he means what has been there for
///   one.
struct Tap {
    double time = 0;
    /// Since the one before it ended. None for the first of a run.
    std::optional<double> pause;
    double runStart = 0;
    /// The object that the run's first tap was for.
    Ref<Node> runTarget;
    /// When one before it in the run has last done something, if any has.
    std::optional<double> lastHeard;

    /// Whether the player can have seen what is new since then.
    bool Sees(double newSince) const { return time - newSince >= REACTION_SECONDS; }
    /// False if it goes on with what was under the finger before that.
    bool MayBeFor(const Node& target, double newSince) const;
    /// Whether it can only be meant for that.
    bool Means(double newSince) const;

    static constexpr double REACTION_SECONDS = 0.35;
    /// Between its halves, at most.
    static constexpr double DOUBLE_TAP_PAUSE_SECONDS = 0.3;
    static constexpr double DOUBLE_TAP_SECONDS = 0.55;
};

}  // namespace engine
