#pragma once

#include "engine/motion/tween/Tween.h"

namespace engine {

/// Plays tweens and makes calls one after the other or side by side. What is added belongs to the sequence
/// from then on: the sequence alone moves it along, and calls to its own handle have no effect.
///
///     Sequence show(*this);
///     show.Append(tween::Scale(*_card, 1.1f, 0.2f)).Join(tween::Alpha(*_group, 1, 0.2f));
///     show.AppendCall([this] { _sound->Play(); });
///
/// The calls are made in the order of their times, in a long frame too, as long as the target lives. None is
/// made on a way back.
class Sequence : public Tween {
public:
    Sequence() = default;
    explicit Sequence(Object& target);

    /// After all that is there so far.
    Sequence& Append(const Tween& tween);
    /// Together with what was appended last.
    Sequence& Join(const Tween& tween);
    /// So many seconds after the beginning.
    Sequence& Insert(float time, const Tween& tween);
    Sequence& AppendInterval(float seconds);
    Sequence& AppendCall(std::function<void()> call);
    Sequence& InsertCall(float time, std::function<void()> call);

private:
    class SequenceRun;

    SequenceRun& Parts() const;
};

}  // namespace engine
