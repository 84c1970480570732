#pragma once

#include "engine/motion/tween/Tween.h"

namespace engine {

/// Plays tweens and calls functions, one after another or at the same time. A tween that has been added
/// belongs to the sequence and can no longer be played, stopped or completed through its own handle.
///
///     Sequence show(*this);
///     show.Append(tween::Scale(*_card, 1.1f, 0.2f)).Join(tween::Alpha(*_group, 1, 0.2f));
///     show.AppendCall([this] { _sound->Play(); });
///
/// The functions are called in the order of their times, even within a long frame, as long as the target
/// exists. They aren't called while the sequence plays backwards.
class Sequence : public Tween {
public:
    Sequence() = default;
    explicit Sequence(Object& target);

    /// Adds a tween after everything that has been added so far.
    Sequence& Append(const Tween& tween);
    /// Adds a tween that starts at the same time as the last appended tween or interval.
    Sequence& Join(const Tween& tween);
    /// Adds a tween that starts `time` seconds after the beginning of the sequence.
    Sequence& Insert(float time, const Tween& tween);
    Sequence& AppendInterval(float seconds);
    Sequence& AppendCall(std::function<void()> call);
    Sequence& InsertCall(float time, std::function<void()> call);

private:
    class SequenceRun;

    SequenceRun& Parts() const;
};

}  // namespace engine
