#pragma once

#include <optional>

#include "engine/core/Node.h"
#include "engine/core/Ref.h"

namespace engine {

/// A press of a finger or a key, and the run that it belongs to: presses that follow each other quickly at
/// about one place. A player decides once for a whole run, such as a double tap. Times are the clock's real
/// ones.
struct Tap {
    double time = 0;
    /// Since the one before it ended. None for the first of a run.
    std::optional<double> pause;
    double runStart = 0;
    /// The object that the run's first tap was for.
    Ref<Node> runTarget;

    /// Whether the player can have seen what came at this time before the run began.
    bool RunFollows(double change) const { return runStart - change >= REACTION_SECONDS; }
    /// Whether it is a decision of its own about what has been there since then.
    bool Decides(double shownSince) const { return !pause && RunFollows(shownSince); }

    /// Nobody sees something, decides and taps in less.
    static constexpr double REACTION_SECONDS = 0.35;
};

}  // namespace engine
