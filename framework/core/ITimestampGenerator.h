#pragma once

namespace framework {

/// Measures the time since the services were created, on any thread. Changes of the system clock don't affect
/// it.
class ITimestampGenerator {
public:
    virtual ~ITimestampGenerator() = default;

    virtual double GetMillisecondsFromStartupDouble() const = 0;
    virtual double GetSecondsFromStartup() const = 0;
    /// Includes the time during which the device was asleep.
    virtual double GetSecondsWithSleep() const = 0;
};

}  // namespace framework
