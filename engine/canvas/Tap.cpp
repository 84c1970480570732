/*
 * Judges from a tap's run and from an object's age whether the tap was meant for that object.
 */
#include "engine/canvas/Tap.h"

#include <algorithm>

namespace engine {

bool Tap::MayBeFor(const Node& target, double newSince) const {
    if (!lastAccepted || runTarget == &target || Sees(newSince)) return true;
    return pause >= DOUBLE_TAP_PAUSE_SECONDS && time - newSince >= DOUBLE_TAP_PAUSE_SECONDS;
}

bool Tap::IsCertainlyFor(double newSince) const {
    if (!Sees(newSince)) return false;
    if (!pause) return true;
    if (lastAccepted ? time - std::max(newSince, *lastAccepted) >= 15 : time - newSince >= 1) return true;
    // If the run began at 0 s and the object appeared at 0.1 s, a tap at 0.5 s fails here and one
    // at 0.6 s passes.
    return pause >= REACTION_SECONDS && time - std::min(runStart, newSince) >= DOUBLE_TAP_SECONDS;
}

}  // namespace engine
