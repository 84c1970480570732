#pragma once

#include <functional>
#include <memory>

#include "engine/core/Ref.h"
#include "engine/motion/tween/Ease.h"

namespace engine {

class Clock;

/// What a Tween is a handle of: a change along the time of its own, which begins with the delay.
class TweenRun : public std::enable_shared_from_this<TweenRun> {
public:
    struct Call {
        Ref<Object> owner;
        bool hasOwner = false;
        std::function<void()> action;

        /// Reports a failure and lets the tween go on.
        void Make() const;
    };

    virtual ~TweenRun() = default;

    /// False once it has been killed or its target destroyed.
    bool IsAlive() const { return !_isKilled && _target; }
    bool IsPlaying() const { return _isPlaying; }
    /// Null once it is destroyed.
    Object* Target() const { return _target.Get(); }
    /// The delay and all rounds; without end where the rounds are.
    float TotalDuration() const;

    void Play();
    void Pause() { _isPlaying = false; }
    void Restart();
    void Complete();
    void Kill();
    /// Goes on by the time of this frame.
    void Step(const Clock& clock);

    /// A move along the time. The calls made on the way may stop or restart the whole, which cuts the move
    /// short: then nothing may be changed any more.
    struct Move {
        explicit Move(const TweenRun& r, bool quiet = false) : root(r), change(r._change), isQuiet(quiet) {}
        bool IsCut() const { return root._change != change; }

        const TweenRun& root;
        int change;
        /// Makes no calls.
        bool isQuiet;
    };
    void GoTo(float time, const Move& move);

    float delay = 0;
    /// Of one round.
    float duration;
    /// Below 0 for no end.
    int rounds = 1;
    bool isYoyo = false;
    bool isRealTime = false;
    bool isKept = false;
    /// Of a sequence, which moves it along.
    bool isPart = false;
    Easing ease;
    Call onUpdate;
    Call onComplete;
    Call onKill;

protected:
    TweenRun(Object& target, float seconds) : duration(seconds), _target(&target) {}

private:
    /// Takes the values that it starts from.
    virtual void Begin() = 0;
    /// Shows the state after this share of a round.
    virtual void Show(float share, const Move& move) = 0;

    void Travel(float time, const Move& move);
    void MakeCalls(const Move& move);
    /// Runs what may meet failing setters, which end the tween.
    void Guard(const std::function<void()>& action);

    Ref<Object> _target;
    float _time = 0;
    int _round = 0;
    int _startFrame = 0;
    bool _hasBegun = false;
    bool _isPlaying = false;
    bool _isComplete = false;
    bool _isKilled = false;
    /// Counts what cuts moves short.
    int _change = 0;

    friend class MotionStage;
    /// Whether the stage steps it.
    bool _isListed = false;
};

}  // namespace engine
