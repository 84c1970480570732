#pragma once

#include <optional>

#include "engine/core/Node.h"
#include "engine/core/Ref.h"

namespace engine {

/// A press of a finger or a key, and the run that it belongs to. A run is a series of presses that follow
/// each other quickly at about the same position. All times are in seconds of real time.
///
/// The screen may change while a player taps quickly, and the next tap may still be meant for what was there
/// before. Nobody can notice something new, decide and tap within 0.35 s. So if a run began on something else
/// and has already had an effect, a new button ignores its taps for 0.35 s. The exception is a button that
/// appears right after the last tap, such as the next screen's back button at the same position: it accepts a
/// tap after 0.3 s, since no double tap has a longer pause. Buttons that commit the player ignore more taps.
/// Button.h lists the levels; with Commits::Once, these rules apply:
///
/// - In its first 0.35 s, the button accepts no taps.
/// - After that, it accepts the first tap of a run.
/// - It accepts further taps after a pause of at least 0.35 s, in which the player can decide. But if both
///   the run and the button are newer than 0.55 s, the tap may still be the second half of a double tap.
/// - Players who tap faster than that are continuing what they began, whatever appears under their finger.
///   Their taps are accepted when the button has been there for 15 s and no tap has had an effect in that
///   time. If the run hasn't had any effect yet, 1 s is enough.
struct Tap {
    double time = 0;
    /// Seconds since the previous tap of the run ended; empty for the first tap.
    std::optional<double> pause;
    double runStart = 0;
    /// The object with a tap handler that the run's first tap hit. Empty if there was none.
    Ref<Node> runTarget;
    /// When the last accepted tap of the run ended. Empty if none of its earlier taps was accepted.
    std::optional<double> lastAccepted;

    /// Whether the player has had time to notice something that appeared at `newSince`.
    bool Sees(double newSince) const { return time - newSince >= REACTION_SECONDS; }
    /// Whether the tap may be meant for `target`, which appeared at `newSince`. False only in the first
    /// moments after that, for taps of a run that has had an effect on something else.
    bool MayBeFor(const Node& target, double newSince) const;
    /// Whether the tap can't be meant for anything but an object that appeared at `newSince`.
    bool IsCertainlyFor(double newSince) const;

    static constexpr double REACTION_SECONDS = 0.35;
    /// The longest pause between the two halves of a double tap.
    static constexpr double DOUBLE_TAP_PAUSE_SECONDS = 0.3;
    static constexpr double DOUBLE_TAP_SECONDS = 0.55;
};

}  // namespace engine
