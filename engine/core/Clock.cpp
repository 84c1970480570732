#include "engine/core/Clock.h"

#include <algorithm>

namespace engine {

using namespace std::chrono;

nanoseconds TimeSource::Now() const {
    return steady_clock::now().time_since_epoch();
}
system_clock::time_point TimeSource::WallNow() const {
    return system_clock::now();
}

system_clock::time_point ManualTime::WallNow() const {
    constexpr auto START = sys_days{2026y / January / 1};
    return START + duration_cast<system_clock::duration>(Now());
}

void ManualTime::Advance(double seconds) {
    _now = Now() + duration_cast<nanoseconds>(duration<double>(seconds));
}

Clock::Clock(const TimeSource& source) : _source(source), _start(source.Now()) {}

void Clock::BeginFrame() {
    const double now = duration<double>(_source.Now() - _start).count();
    _realDelta = _skipGap ? 0 : static_cast<float>(now - _realTime);
    _delta = std::min(_realDelta, _longestStep) * _timeScale;
    _skipGap = false;
    _realTime = now;
    _time += _delta;
    _frame.fetch_add(1, std::memory_order_relaxed);
}

void Clock::SkipGap() {
    _skipGap = true;
}

}  // namespace engine
