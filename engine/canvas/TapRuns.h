#pragma once

#include <vector>

#include "engine/canvas/Tap.h"

namespace engine {

/// Tells which presses belong together. Two thumbs may each have a run of their own. Places are in canvas
/// units.
class TapRuns {
public:
    /// What a press would be, without making it.
    Tap Next(double now, Vec2 place, Node* target) const;

    Tap Press(double now, Vec2 place, Node* target);
    /// The place is that of the press. Its run may go on for a moment from now.
    void Lift(double now, Vec2 place, Tap tap, bool isHeard);
    /// The press there has turned out to be no tap.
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
