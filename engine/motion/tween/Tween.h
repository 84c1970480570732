#pragma once

#include <functional>
#include <memory>

#include "engine/motion/tween/Ease.h"

namespace engine {

class TweenRun;

/// A handle of a change over time, such as `tween::Alpha(group, 0, 0.3f)`, which plays by itself from the
/// frame in which it was made. An empty handle, and one whose tween has been killed, may be used without any
/// effect.
///
/// A tween takes its start values when its delay is over. It runs on while its target is inactive, and is
/// killed when the target is destroyed. After its end it is killed too, unless it is kept.
class Tween {
public:
    Tween() = default;

    /// False when there is none, and once it has been killed.
    explicit operator bool() const;
    bool IsPlaying() const;
    /// The delay and all rounds in seconds.
    float Duration() const;

    Tween& SetEase(Easing ease);
    Tween& SetDelay(float seconds);
    /// How often it plays; below 0 it never ends.
    Tween& SetLoops(int rounds);
    /// The same, but each second round goes back.
    Tween& SetYoyo(int rounds);
    /// Whether it takes no notice of the game's time scale.
    Tween& SetRealTime(bool isRealTime = true);
    /// Lets it live on after its end, to be restarted.
    Tween& SetKept(bool isKept = true);

    /// There is one call of each kind; a new one replaces it. It is made while its owner lives, or always
    /// when there is none. After each change of the values:
    Tween& OnUpdate(Object* owner, std::function<void()> call);
    /// At the end of the last round.
    Tween& OnComplete(Object* owner, std::function<void()> call);
    /// When it is killed, however that comes about; after the end of a tween that isn't kept, right after the
    /// call for that.
    Tween& OnKill(Object* owner, std::function<void()> call);

    void Play();
    void Pause();
    /// Puts the start values back and plays again, delay included.
    void Restart();
    /// Shows the end values and makes the calls for update and completion before it returns. Of a sequence
    /// only its own: no call that stands in it or belongs to a part is made. Does nothing to a tween that has
    /// ended or has no end.
    void Complete();
    /// Leaves everything as it is now. Only the call for this is made.
    void Kill();

protected:
    explicit Tween(std::shared_ptr<TweenRun> run);

    const std::shared_ptr<TweenRun>& Run() const { return _run; }

private:
    friend class Sequence;

    /// Null also for a part of a sequence, which obeys that alone. A call on the way may give this handle
    /// another tween, so whoever uses the old one holds it.
    std::shared_ptr<TweenRun> Own() const;

    std::shared_ptr<TweenRun> _run;
};

}  // namespace engine
