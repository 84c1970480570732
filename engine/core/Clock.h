#pragma once

#include <atomic>
#include <chrono>
#include <limits>

namespace engine {

/// Where the clock reads time from.
class TimeSource {
public:
    virtual ~TimeSource() = default;
    /// Runs evenly and never back.
    virtual std::chrono::nanoseconds Now() const;
    /// The same, but goes on while the device sleeps.
    virtual std::chrono::nanoseconds NowWithSleep() const;
    virtual std::chrono::system_clock::time_point WallNow() const;
};

/// A time that stands still until a test moves it, while any thread may look at it.
class ManualTime : public TimeSource {
public:
    std::chrono::nanoseconds Now() const override { return _now; }
    std::chrono::nanoseconds NowWithSleep() const override { return _now; }
    std::chrono::system_clock::time_point WallNow() const override;
    void Advance(double seconds);
    /// Only the calendar's time, as when a player sets the device's clock.
    void SetWall(std::chrono::system_clock::time_point now);

private:
    std::atomic<std::chrono::nanoseconds> _now{};
    std::atomic<std::chrono::system_clock::time_point> _wallStart{
        std::chrono::sys_days{std::chrono::year(2026) / 1 / 1}};
};

/// The time of the current frame. It changes only between frames.
class Clock {
public:
    explicit Clock(const TimeSource& source);

    /// Counts from 1 for the first frame; readable on any thread.
    int Frame() const { return _frame.load(std::memory_order_relaxed); }

    /// Game time in seconds since the start, stretched by the time scale.
    double Time() const { return _time; }
    float Delta() const { return _delta; }
    /// Real time in seconds since the start.
    double RealTime() const { return _realTime; }
    float RealDelta() const { return _realDelta; }
    /// The calendar's time, read now.
    std::chrono::system_clock::time_point Wall() const { return _source.WallNow(); }

    float TimeScale() const { return _timeScale; }
    /// 0 stops game time; negative values count as 0.
    void SetTimeScale(float scale) { _timeScale = scale > 0 ? scale : 0; }

    /// The most game time that one frame may bring, so that a frame spent loading doesn't swallow the
    /// animations that follow it. Unlimited unless set.
    void SetLongestStep(float seconds) { _longestStep = seconds; }

    void BeginFrame();
    /// Lets what moves go on from here, without the time that passed since the last frame.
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
