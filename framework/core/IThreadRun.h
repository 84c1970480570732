#pragma once

#include <stop_token>
#include <string>
#include <string_view>

namespace framework {

/// One piece of background work, as itself and those who deal with it see it.
/// The debug texts say in tools why a thread waits or was woken.
class IThreadRun {
public:
    virtual ~IThreadRun() = default;

    /// For the work itself: sleeps until `Resume`, or not at all when that came before. False when the work
    /// shall end.
    virtual bool Wait(std::string_view debugInfo = {}) = 0;
    /// The same, for at most this time: below 1 it doesn't wait at all.
    virtual bool Wait(int milliseconds, std::string_view debugInfo = {}) = 0;

    virtual void Resume(std::string_view debugInfo = {}) = 0;
    /// Asks the work to end and wakes it.
    virtual void Shutdown() = 0;
    virtual bool IsShutdown() const = 0;
    /// For waits on something else, which shall end with the work.
    virtual std::stop_token CancellationToken() const = 0;

    /// The work marks with these that it waits for the network.
    virtual void NetworkRequestWait() = 0;
    virtual void NetworkRequestResume() = 0;
    virtual bool IsWaitingForNetwork() const = 0;

    virtual std::string LastDebugInfo() const = 0;
};

}  // namespace framework
