#include "engine/canvas/Tap.h"

#include <algorithm>

namespace engine {

bool Tap::Means(double newSince) const {
    if (!Sees(newSince)) return false;
    if (!pause) return true;
    if (!hasBegun && time - newSince >= 1) return true;
    return pause >= REACTION_SECONDS && time - std::min(runStart, newSince) >= DOUBLE_TAP_SECONDS;
}

}  // namespace engine
