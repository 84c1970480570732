#include "engine/canvas/TapRuns.h"

#include <ranges>

namespace engine {
namespace {

/// A slow double tap takes half a second.
constexpr double LONGEST_PAUSE_IN_A_RUN = 0.55;
/// About a fingertip.
constexpr float WIDEST_STEP_IN_A_RUN = 64;

}  // namespace

Tap TapRuns::Next(double now, Vec2 place, Node* target) const {
    for (const Run& run : std::views::reverse(_runs)) {
        const double pause = now - run.touched;
        if (pause < LONGEST_PAUSE_IN_A_RUN && (place - run.place).Length() < WIDEST_STEP_IN_A_RUN)
            return {now, pause, run.last.runStart, run.last.runTarget};
    }
    return {now, std::nullopt, now, target};
}

Tap TapRuns::Press(double now, Vec2 place, Node* target) {
    const Tap tap = Next(now, place, target);
    std::erase_if(_runs, [now](const Run& run) { return now - run.touched >= LONGEST_PAUSE_IN_A_RUN; });
    _runs.push_back({tap, place, now});
    return tap;
}

void TapRuns::Lift(double now, Vec2 place, const Tap& tap) {
    _runs.push_back({tap, place, now});
}

void TapRuns::End(Vec2 place) {
    std::erase_if(_runs,
                  [place](const Run& run) { return (place - run.place).Length() < WIDEST_STEP_IN_A_RUN; });
}

}  // namespace engine
