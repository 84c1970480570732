/*
 * Builds a tween that moves a list's vertical normalised position from its current place to a
 * given one.
 */
#include "framework/ui/ScrollTools.h"

#include "engine/canvas/ScrollRect.h"
#include "engine/motion/tween/Tweens.h"

namespace framework::ScrollTools {

engine::Tween GlideTo(engine::ScrollRect& list, float position, float seconds) {
    const auto place = [&list] { return list.NormalizedPosition(1); };
    const auto move = [&list](float next) {
        // During a drag the value is dropped, but the tween isn't stopped.
        if (!list.IsDragged()) list.SetNormalizedPosition(1, next);
    };
    engine::tween::KillAll(list);
    return engine::tween::Value<float>(list, place, move, position, seconds);
}

}  // namespace framework::ScrollTools
