/*
 * Keeps a short list of recent touches, from which a new press inherits its run's start, target
 * and last accepted tap. Press and Lift both append an entry, and the newest one nearby wins, so a
 * pause normally counts from the lift.
 */
#include "engine/canvas/TapRuns.h"

#include <ranges>

namespace engine {
namespace {

/// The largest distance between two consecutive presses of a run, in canvas units. About the width of a
/// fingertip.
constexpr float WIDEST_STEP_IN_A_RUN = 64;

}  // namespace

Tap TapRuns::Next(double now, Vec2 place, Node* target) const {
    for (const Run& run : std::views::reverse(_runs)) {
        const double pause = now - run.touched;
        if (pause < Tap::DOUBLE_TAP_SECONDS && (place - run.place).Length() < WIDEST_STEP_IN_A_RUN)
            return {now, pause, run.last.runStart, run.last.runTarget, run.last.lastAccepted};
    }
    // The pause stays empty, which marks the first tap of a run.
    return {.time = now, .runStart = now, .runTarget = target};
}

Tap TapRuns::Press(double now, Vec2 place, Node* target) {
    const Tap tap = Next(now, place, target);
    std::erase_if(_runs, [now](const Run& run) { return now - run.touched >= Tap::DOUBLE_TAP_SECONDS; });
    _runs.push_back({tap, place, now});
    return tap;
}

// The new entry restarts the time limit, so a press 0.2 s after a long hold still continues the
// run, although the entry from Press is too old by then.
void TapRuns::Lift(double now, Vec2 place, Tap tap, bool isAccepted) {
    if (isAccepted) tap.lastAccepted = now;
    _runs.push_back({tap, place, now});
}

void TapRuns::End(Vec2 place) {
    std::erase_if(_runs,
                  [place](const Run& run) { return (place - run.place).Length() < WIDEST_STEP_IN_A_RUN; });
}

}  // namespace engine
