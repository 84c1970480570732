#pragma once

#include <functional>
#include <memory>

#include "engine/motion/tween/Ease.h"

namespace engine {

class TweenRun;

/// A handle to a change over time, such as `tween::Alpha(group, 0, 0.3f)`, which plays automatically from the
/// frame in which it was created. Calls to an empty handle, or to one whose tween has been killed, have no
/// effect.
///
/// A tween reads its start values when its delay is over. It keeps playing while its target is inactive.
/// After the target has been destroyed, the tween is killed when it would next advance. It is also killed
/// when it ends, unless `SetKept` was called.
class Tween {
public:
    Tween() = default;

    /// False if the handle is empty, or if the tween has been killed or its target destroyed.
    explicit operator bool() const;
    bool IsPlaying() const;
    /// The total duration in seconds, including the delay and all loops; infinite if it never ends.
    float Duration() const;

    Tween& SetEase(Easing ease);
    Tween& SetDelay(float seconds);
    /// Sets how many times the tween plays. A negative number makes it endless.
    Tween& SetLoops(int loops);
    /// Like `SetLoops`, but every second loop plays backwards.
    Tween& SetYoyo(int loops);
    /// Sets whether the tween ignores the game's time scale.
    Tween& SetRealTime(bool isRealTime = true);
    /// Sets whether the tween stays alive after its end, so that it can be restarted.
    Tween& SetKept(bool isKept = true);

    /// Sets the function to call whenever the tween has advanced and set its values. As with `OnComplete` and
    /// `OnKill`, the function replaces the previous one and is called only while `owner` exists, or always if
    /// `owner` is null.
    Tween& OnUpdate(Object* owner, std::function<void()> call);
    /// Sets the function to call at the end of the last loop.
    Tween& OnComplete(Object* owner, std::function<void()> call);
    /// Sets the function to call when the tween is killed, for whatever reason. If it is killed because it
    /// has ended, this comes right after the `OnComplete` call. Tweens inside a sequence are never killed, so
    /// this function isn't called for them.
    Tween& OnKill(Object* owner, std::function<void()> call);

    void Play();
    void Pause();
    /// Restores the start values and plays the tween again, including the delay.
    void Restart();
    /// Jumps to the end values and calls the `OnUpdate` and `OnComplete` functions before it returns. A
    /// sequence calls only its own, not the functions that it contains or those of its tweens. Does nothing
    /// if the tween has already ended or is endless.
    void Complete();
    /// Stops the tween and leaves all values as they are. Calls only the `OnKill` function.
    void Kill();

protected:
    explicit Tween(std::shared_ptr<TweenRun> run);

    const std::shared_ptr<TweenRun>& Run() const { return _run; }

private:
    friend class Sequence;

    /// Returns the tween. Null if the handle is empty or a sequence controls the tween. Keep the returned
    /// pointer while using the tween: a function that the tween calls may assign another tween to this
    /// handle.
    std::shared_ptr<TweenRun> ControlledRun() const;

    std::shared_ptr<TweenRun> _run;
};

}  // namespace engine
