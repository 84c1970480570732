/*
 * Measures elapsed time on two clocks of one time source, from starting values taken in the
 * constructor. The source is held by reference and must outlive the object.
 */
#pragma once

#include <chrono>

#include "engine/core/Clock.h"
#include "framework/core/ITimestampGenerator.h"

namespace framework {

class TimestampGenerator final : public ITimestampGenerator {
public:
    explicit TimestampGenerator(const engine::TimeSource& time);

    double GetMillisecondsFromStartupDouble() const override;
    double GetSecondsFromStartup() const override;
    double GetSecondsWithSleep() const override;

private:
    const engine::TimeSource& _time;
    const std::chrono::nanoseconds _start;
    const std::chrono::nanoseconds _startWithSleep;
};

}  // namespace framework
