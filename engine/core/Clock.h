#pragma once

#include <atomic>
#include <chrono>
#include <limits>

namespace engine {

/// A source for the current time. The base class reads the device's clocks.
class TimeSource {
public:
    virtual ~TimeSource() = default;
    /// Monotonic time, which stops while the device sleeps.
    virtual std::chrono::nanoseconds Now() const;
    /// Monotonic time that also advances while the device sleeps.
    virtual std::chrono::nanoseconds NowWithSleep() const;
    virtual std::chrono::system_clock::time_point WallNow() const;
};

/// A time that stands still until `Advance` is called, for tests and tools. Can be read on any thread.
class ManualTime : public TimeSource {
public:
    std::chrono::nanoseconds Now() const override { return _now; }
    std::chrono::nanoseconds NowWithSleep() const override { return _now; }
    std::chrono::system_clock::time_point WallNow() const override;
    void Advance(double seconds);
    /// Sets only the calendar time, as when a player changes the device's clock.
    void SetWall(std::chrono::system_clock::time_point now);

private:
    std::atomic<std::chrono::nanoseconds> _now{};
    std::atomic<std::chrono::system_clock::time_point> _wallStart{
        std::chrono::sys_days{std::chrono::year(2026) / 1 / 1}};
};

/// The time of the current frame. Apart from the calendar time, it changes only between frames.
class Clock {
public:
    explicit Clock(const TimeSource& source);

    /// Counted from 1 for the first frame. Can be read on any thread.
    int Frame() const { return _frame.load(std::memory_order_relaxed); }

    /// Game time in seconds since the start, scaled by the time scale.
    double Time() const { return _time; }
    float Delta() const { return _delta; }
    /// Real time in seconds since the start, without the time that the device was asleep.
    double RealTime() const { return _realTime; }
    float RealDelta() const { return _realDelta; }
    /// The calendar time at this moment, not at the start of the frame.
    std::chrono::system_clock::time_point Wall() const { return _source.WallNow(); }

    float TimeScale() const { return _timeScale; }
    /// 0 stops game time; negative values count as 0.
    void SetTimeScale(float scale) { _timeScale = scale > 0 ? scale : 0; }

    /// Limits how many seconds of real time count as game time in one frame, so that a frame spent on loading
    /// doesn't skip animations that run in game time. Unlimited by default.
    void SetLongestStep(float seconds) { _longestStep = seconds; }

    void BeginFrame();
    /// Makes the next frame's deltas 0, so that animations continue where they are instead of jumping ahead.
    void SkipGap();

private:
    const TimeSource& _source;
    std::chrono::nanoseconds _start;
    std::atomic<int> _frame{0};
    double _time = 0;
    double _realTime = 0;
    float _delta = 0;
    float _realDelta = 0;
    float _timeScale = 1;
    float _longestStep = std::numeric_limits<float>::infinity();
    bool _skipGap = false;
};

}  // namespace engine
