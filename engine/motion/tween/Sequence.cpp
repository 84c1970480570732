#include "engine/motion/tween/Sequence.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/motion/tween/TweenRun.h"

namespace engine {

class Sequence::SequenceRun final : public TweenRun {
public:
    explicit SequenceRun(Object& target) : TweenRun(target, 0) { ease = Ease::Linear; }

    void Add(float time, std::shared_ptr<TweenRun> tween, std::function<void()> call) {
        const float end = time + (tween ? tween->TotalDuration() : 0);
        duration = std::max(duration, end);
        const auto place = std::ranges::upper_bound(_parts, time, {}, &Part::begin);
        _parts.insert(place, {time, end, std::move(tween), {Target(), true, std::move(call)}});
    }

    /// The time at which the last appended tween or interval starts. Joined tweens start then, too.
    float lastAppended = 0;

private:
    struct Part {
        float begin;
        float end;
        /// Null if this part is a call.
        std::shared_ptr<TweenRun> tween;
        Call call;
        bool isDone = false;
    };

    void Begin() override {}
    void Show(float share, const Move& move) override;
    void GoBack(const Move& move);
    /// Returns the next time at which a part begins or ends, but at most `limit`.
    float NextStop(float limit) const;
    void Advance(const Move& move);

    std::vector<Part> _parts;
    float _position = 0;
};

void Sequence::SequenceRun::Show(float share, const Move& move) {
    const float end = duration * std::clamp(ease.At(share), 0.0f, 1.0f);
    if (end < _position || (move.isQuiet && share == 0)) {
        _position = end;
        return GoBack(move);
    }
    // Stops at the beginning and end of each part, so that calls have the same effect and find the same state
    // however long a frame takes.
    Advance(move);
    while (_position < end && !move.IsCut()) {
        _position = NextStop(end);
        Advance(move);
    }
}

void Sequence::SequenceRun::GoBack(const Move& move) {
    const Move quiet(move.root, true);
    for (auto part = _parts.rbegin(); part != _parts.rend(); ++part) {
        if (part->end < _position) continue;
        part->isDone = false;
        if (part->tween) part->tween->GoTo(_position - part->begin, quiet);
    }
}

float Sequence::SequenceRun::NextStop(float limit) const {
    float next = limit;
    for (const Part& part : _parts) {
        if (part.isDone) continue;
        next = std::min(next, part.begin > _position ? part.begin : part.end);
    }
    return next;
}

void Sequence::SequenceRun::Advance(const Move& move) {
    for (std::size_t i = 0; i < _parts.size() && _parts[i].begin <= _position; ++i) {
        Part& part = _parts[i];
        if (part.isDone) continue;
        part.isDone = _position >= part.end;
        if (part.tween) {
            part.tween->GoTo(part.isDone ? part.tween->TotalDuration() : _position - part.begin, move);
        } else if (!move.isQuiet) {
            part.call.Make();
        }
        if (move.IsCut()) return;
    }
}

Sequence::Sequence(Object& target) : Tween(std::make_shared<SequenceRun>(target)) {}

Sequence& Sequence::Append(const Tween& tween) {
    return AppendInterval(0).Join(tween);
}

Sequence& Sequence::Join(const Tween& tween) {
    return *this ? Insert(Parts().lastAppended, tween) : *this;
}

Sequence& Sequence::Insert(float time, const Tween& tween) {
    if (!*this || !tween) return *this;
    TweenRun& run = *tween._run;
    if (run.isPart) throw std::logic_error("a tween can be part of only one sequence");
    run.Pause();
    run.isPart = true;
    // An endless tween plays only once, since nothing could follow it.
    run.loops = std::max(run.loops, 1);
    Parts().Add(time, tween._run, {});
    return *this;
}

Sequence& Sequence::AppendInterval(float seconds) {
    if (!*this) return *this;
    Parts().lastAppended = Parts().duration;
    Parts().duration += seconds;
    return *this;
}

Sequence& Sequence::AppendCall(std::function<void()> call) {
    return *this ? InsertCall(Parts().duration, std::move(call)) : *this;
}

Sequence& Sequence::InsertCall(float time, std::function<void()> call) {
    if (*this) Parts().Add(time, nullptr, std::move(call));
    return *this;
}

Sequence::SequenceRun& Sequence::Parts() const {
    return static_cast<SequenceRun&>(*Run());
}

}  // namespace engine
