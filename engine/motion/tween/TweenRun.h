#pragma once

#include <functional>
#include <memory>

#include "engine/core/Ref.h"
#include "engine/motion/tween/Ease.h"

namespace engine {

class Clock;

/// The running tween behind a `Tween` handle. Its time is counted from the start of the delay.
class TweenRun : public std::enable_shared_from_this<TweenRun> {
public:
    struct Call {
        Ref<Object> owner;
        bool hasOwner = false;
        std::function<void()> action;

        /// Calls the function, unless its owner has been destroyed. Logs exceptions, so that the tween
        /// continues.
        void Make() const;
    };

    virtual ~TweenRun() = default;

    bool IsAlive() const { return !_isKilled && _target; }
    bool IsPlaying() const { return _isPlaying; }
    /// Null if the target has been destroyed.
    Object* Target() const { return _target.Get(); }
    /// In seconds, including the delay and all loops; infinite if the tween never ends.
    float TotalDuration() const;

    void Play();
    void Pause() { _isPlaying = false; }
    void Restart();
    void Complete();
    void Kill();
    /// Advances the tween by the time of this frame.
    void Step(const Clock& clock);

    /// A change of the tween's time. Calls made during the move may kill, complete or restart `root`, the
    /// tween or outermost sequence that is moving. The move is then cut short and must not change anything
    /// more.
    struct Move {
        explicit Move(const TweenRun& r, bool quiet = false) : root(r), change(r._change), isQuiet(quiet) {}
        bool IsCut() const { return root._change != change; }

        const TweenRun& root;
        int change;
        /// Whether to skip all calls, such as `onUpdate` and the functions in a sequence.
        bool isQuiet;
    };
    void GoTo(float time, const Move& move);

    float delay = 0;
    /// The duration of one loop in seconds.
    float duration;
    /// How many times the tween plays. Endless if negative.
    int loops = 1;
    bool isYoyo = false;
    bool isRealTime = false;
    bool isKept = false;
    /// Whether the tween is part of a sequence, which then controls its time.
    bool isPart = false;
    Easing ease;
    Call onUpdate;
    Call onComplete;
    Call onKill;

protected:
    TweenRun(Object& target, float seconds) : duration(seconds), _target(&target) {}

private:
    /// Reads the start values.
    virtual void Begin() = 0;
    /// Sets the values that belong to this fraction of a loop.
    virtual void Show(float share, const Move& move) = 0;

    void SetTime(float time, const Move& move);
    void MakeCalls(const Move& move);
    /// Runs `action`. If it throws, for example in a setter, logs the exception and kills the tween.
    void Guard(const std::function<void()>& action);

    Ref<Object> _target;
    float _time = 0;
    int _loop = 0;
    int _startFrame = 0;
    bool _hasBegun = false;
    bool _isPlaying = false;
    bool _isComplete = false;
    bool _isKilled = false;
    /// Incremented by everything that cuts a `Move` short.
    int _change = 0;

    friend class MotionStage;
    /// Whether the tween is in the list of the `MotionStage`.
    bool _isListed = false;
};

}  // namespace engine
