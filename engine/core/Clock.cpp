/*
 * Turns a time source into frame times. BeginFrame measures the real time since the previous frame
 * and derives the game time from it, so it must run before anything reads the deltas of a frame.
 */
#include "engine/core/Clock.h"

#include <time.h>

#include <algorithm>

namespace engine {

using namespace std::chrono;

nanoseconds TimeSource::Now() const {
    return steady_clock::now().time_since_epoch();
}
nanoseconds TimeSource::NowWithSleep() const {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return seconds(now.tv_sec) + nanoseconds(now.tv_nsec);
}
system_clock::time_point TimeSource::WallNow() const {
    return system_clock::now();
}

system_clock::time_point ManualTime::WallNow() const {
    return _wallStart.load() + duration_cast<system_clock::duration>(Now());
}

void ManualTime::Advance(double seconds) {
    _now = Now() + duration_cast<nanoseconds>(duration<double>(seconds));
}

void ManualTime::SetWall(system_clock::time_point now) {
    // Stores the calendar time at which Now() was 0, so that Advance moves both times together.
    _wallStart = now - duration_cast<system_clock::duration>(Now());
}

// Keeps only a reference, so the source must outlive the clock.
Clock::Clock(const TimeSource& source) : _source(source), _start(source.Now()) {}

void Clock::BeginFrame() {
    const double now = duration<double>(_source.Now() - _start).count();
    _realDelta = _skipGap ? 0 : static_cast<float>(now - _realTime);
    // The limit applies before the scale: with a longest step of 0.1 and a scale of 2, a frame of
    // 0.5 s adds 0.2 s of game time.
    _delta = std::min(_realDelta, _longestStep) * _timeScale;
    _skipGap = false;
    // Includes a skipped gap, so RealTime still jumps when the delta is 0.
    _realTime = now;
    _time += _delta;
    _frame.fetch_add(1, std::memory_order_relaxed);
}

void Clock::SkipGap() {
    _skipGap = true;
}

}  // namespace engine
