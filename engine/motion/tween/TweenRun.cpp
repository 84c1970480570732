/*
 * Moves a tween through its delay and loops and makes its calls. `Step` adds the frame's time and
 * calls `GoTo`, as a sequence does for its parts. `SetTime` then turns the time into a loop and a
 * share for `Show`, and `MakeCalls` runs the functions and ends the tween. `Restart`, `Complete`
 * and `Kill` raise `_change`, by which a move in progress notices that it is cut.
 */
#include "engine/motion/tween/TweenRun.h"

#include <algorithm>
#include <limits>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/motion/MotionStage.h"

namespace engine {

void TweenRun::Call::Make() const {
    if (!action || (hasOwner && !owner)) return;
    // A copy, because the original may be replaced while it runs.
    const Call call = *this;
    try {
        call.action();
    } catch (...) {
        log::Exception(std::current_exception(), "Callback of a tween", call.owner.Get());
    }
}

float TweenRun::TotalDuration() const {
    // A tween without duration ends with its delay, even if `loops` is negative, so it can't run
    // forever.
    if (duration <= 0) return delay;
    return loops < 0 ? std::numeric_limits<float>::infinity()
                     : delay + duration * static_cast<float>(std::max(loops, 1));
}

void TweenRun::Play() {
    if (!IsAlive() || _isComplete || _isPlaying) return;
    _isPlaying = true;
    _startFrame = Engine::Current().GetClock().Frame();
    Engine::Current().Get<MotionStage>().Add(shared_from_this());
}

void TweenRun::Restart() {
    if (!IsAlive()) return;
    ++_change;
    // Goes back quietly to the start values. A delay makes `played` negative here, which is
    // clamped to share 0. `Begin` isn't run again.
    if (_hasBegun) Guard([this] { SetTime(0, Move(*this, true)); });
    _time = 0;
    _isComplete = false;
    _isPlaying = false;
    Play();
}

void TweenRun::Complete() {
    if (!IsAlive()) return Kill();
    if (_isComplete || TotalDuration() == std::numeric_limits<float>::infinity()) return;
    ++_change;
    Guard([this] {
        const Move move(*this, true);
        SetTime(TotalDuration(), move);
        if (!move.IsCut()) MakeCalls(Move(*this));
    });
}

void TweenRun::Kill() {
    if (_isKilled) return;
    _isKilled = true;
    _isPlaying = false;
    ++_change;
    const Call call = std::exchange(onKill, {});
    // These functions may hold the tween itself, which would keep it in memory forever.
    onUpdate = {};
    onComplete = {};
    call.Make();
}

void TweenRun::Step(const Clock& clock) {
    if (!_target) return Kill();
    const float delta = isRealTime ? clock.RealDelta() : clock.Delta();
    // The time of the tween's first frame passed before it was started, so it doesn't count.
    const float seconds = clock.Frame() == _startFrame ? 0 : delta;
    // Until the tween has begun, this runs even if no time has passed, so without a delay the
    // start values are read and shown in the first frame.
    if (seconds > 0 || !_hasBegun) Guard([&] { GoTo(_time + seconds, Move(*this)); });
}

void TweenRun::GoTo(float time, const Move& move) {
    if (!_target) return;
    SetTime(time, move);
    if (_hasBegun && !move.isQuiet && !move.IsCut()) MakeCalls(move);
}

void TweenRun::SetTime(float time, const Move& move) {
    _time = time;
    const float played = time - delay;
    if (!_hasBegun) {
        if (played < 0) return;
        _hasBegun = true;
        Begin();
    }

    int loop = std::max(loops, 1) - 1;
    float share = 1;
    if (time < TotalDuration()) {
        // With a delay of 0.5, a duration of 2 and 3 loops, time 3 gives 2.5 / 2 = 1.25: loop 1
        // and share 0.25, shown as 0.75 with yoyo.
        const float done = std::max(played / duration, 0.0f);
        loop = static_cast<int>(done);
        share = done - static_cast<float>(loop);
    }
    for (; _loop < loop; ++_loop) {
        Show(isYoyo && _loop % 2 == 1 ? 0 : 1, move);
        if (move.IsCut()) return;
        // Rewinds without calls, so that a sequence marks its parts as not done and plays them
        // again in the next loop.
        if (!isYoyo) Show(0, Move(move.root, true));
    }
    _loop = loop;
    Show(isYoyo && loop % 2 == 1 ? 1 - share : share, move);
}

void TweenRun::MakeCalls(const Move& move) {
    onUpdate.Make();
    if (move.IsCut() || _time < TotalDuration()) return;
    _isPlaying = false;
    _isComplete = true;
    onComplete.Make();
    // A part stays alive, since its sequence may rewind and replay it.
    if (!move.IsCut() && !isKept && !isPart) Kill();
}

void TweenRun::Guard(const std::function<void()>& action) {
    try {
        action();
    } catch (...) {
        log::Exception(std::current_exception(), "A tween", _target.Get());
        Kill();
    }
}

}  // namespace engine
