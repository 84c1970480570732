/*
 * Adds one step to the motion phase, which moves the enabled parts first and then steps the
 * playing tweens. Both lists work alike: `Add` sets `_isListed` so that nothing is entered twice,
 * a loop covers just the entries present when it began, and a sweep afterwards drops what has
 * stopped and clears its flag, so that it can be added again.
 */
#include "engine/motion/MotionStage.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/motion/MotionPart.h"
#include "engine/motion/tween/TweenRun.h"

namespace engine {

MotionStage::MotionStage(Engine& engine) : _engine(engine) {
    engine.Provide(*this);
    engine.AddStep(Phase::Motion, [this] {
        MoveParts(_engine.GetClock());
        StepTweens(_engine.GetClock());
    });
}

MotionStage::~MotionStage() {
    _engine.Withdraw<MotionStage>();
}

void MotionStage::Add(MotionPart& part) {
    if (std::exchange(part._isListed, true)) return;
    _parts.emplace_back(&part);
}

void MotionStage::Add(std::shared_ptr<TweenRun> tween) {
    if (std::exchange(tween->_isListed, true)) return;
    _tweens.push_back(std::move(tween));
}

void MotionStage::KillTweens(const Object& target) {
    for (std::size_t i = 0; i < _tweens.size(); ++i) {
        // A copy, because the list may grow and move its entries during `Kill`. Killed runs stay
        // listed until `StepTweens` sweeps, so the indices remain valid.
        const std::shared_ptr<TweenRun> tween = _tweens[i];
        if (tween->IsPlaying() && tween->Target() == &target) tween->Kill();
    }
}

void MotionStage::MoveParts(const Clock& clock) {
    // Parts that are added during this loop first move in the next frame.
    const std::size_t count = _parts.size();
    for (std::size_t i = 0; i < count; ++i) {
        // Copied out of the list, whose memory can move when `Move` enables another part.
        const Ref<MotionPart> part = _parts[i];
        if (!part || !part->IsActiveAndEnabled()) continue;
        const float seconds = part->_isRealTime ? clock.RealDelta() : clock.Delta();
        if (seconds <= 0) continue;
        try {
            part->Move(part->_startFrame == clock.Frame() ? 0 : seconds);
        } catch (...) {
            const MotionPart& thrower = *part;
            log::Exception(std::current_exception(), "Motion of " + TypeName(typeid(thrower)), &thrower);
        }
    }
    std::erase_if(_parts, [](const Ref<MotionPart>& part) {
        if (!part) return true;
        // A part that was disabled and enabled again before this sweep still has its flag set, so
        // it keeps its single entry.
        part->_isListed = part->IsActiveAndEnabled();
        return !part->_isListed;
    });
}

void MotionStage::StepTweens(const Clock& clock) {
    const std::size_t count = _tweens.size();
    for (std::size_t i = 0; i < count; ++i) {
        const std::shared_ptr<TweenRun> tween = _tweens[i];
        if (tween->IsPlaying()) tween->Step(clock);
    }
    std::erase_if(_tweens, [](const std::shared_ptr<TweenRun>& tween) {
        tween->_isListed = tween->IsPlaying();
        return !tween->_isListed;
    });
}

}  // namespace engine
