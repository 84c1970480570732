#pragma once

#include <vector>

#include "engine/canvas/Tap.h"

namespace engine {

/// Finds out which presses belong to the same run (see Tap.h). Two thumbs can each have their own run.
/// Positions are in canvas units.
class TapRuns {
public:
    /// Returns the tap that a press would start, without recording it.
    Tap Next(double now, Vec2 place, Node* target) const;

    Tap Press(double now, Vec2 place, Node* target);
    /// Records the end of a tap, so that the next press can continue its run. `place` is where the tap was
    /// pressed.
    void Lift(double now, Vec2 place, Tap tap, bool isAccepted);
    /// Ends the run at this position, because the press there has turned into a drag.
    void End(Vec2 place);

private:
    struct Run {
        Tap last;
        Vec2 place;
        double touched = 0;
    };

    std::vector<Run> _runs;
};

}  // namespace engine
