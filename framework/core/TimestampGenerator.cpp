/*
 * Reports the time since the object was created, in fractional units. Each clock is compared only
 * with its own starting value, since one counts sleep and the other has a separate reading.
 */
#include "framework/core/TimestampGenerator.h"

namespace framework {

TimestampGenerator::TimestampGenerator(const engine::TimeSource& time)
    : _time(time), _start(time.Now()), _startWithSleep(time.NowWithSleep()) {}

double TimestampGenerator::GetMillisecondsFromStartupDouble() const {
    return std::chrono::duration<double, std::milli>(_time.Now() - _start).count();
}

double TimestampGenerator::GetSecondsFromStartup() const {
    return std::chrono::duration<double>(_time.Now() - _start).count();
}

double TimestampGenerator::GetSecondsWithSleep() const {
    return std::chrono::duration<double>(_time.NowWithSleep() - _startWithSleep).count();
}

}  // namespace framework
