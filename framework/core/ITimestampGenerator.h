#pragma once

namespace framework {

/// The time since the services were built. It runs evenly, whatever happens to the calendar; any thread may
/// ask.
class ITimestampGenerator {
public:
    virtual ~ITimestampGenerator() = default;

    virtual double GetMillisecondsFromStartupDouble() const = 0;
    virtual double GetSecondsFromStartup() const = 0;
    /// Also counts the time for which the device slept.
    virtual double GetSecondsWithSleep() const = 0;
};

}  // namespace framework
