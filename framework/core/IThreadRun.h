#pragma once

#include <stop_token>
#include <string>
#include <string_view>

namespace framework {

/// Controls one piece of background work, from inside and from outside. `debugInfo` says why the work waits
/// or was woken; `LastDebugInfo` returns the latest one.
class IThreadRun {
public:
    virtual ~IThreadRun() = default;

    /// For the work itself: waits until `Resume` is called, or not at all if that has happened since the last
    /// wait. Returns false if the work should end.
    virtual bool Wait(std::string_view debugInfo = {}) = 0;
    /// Like the other `Wait`, but returns after at most this time. Doesn't wait if `milliseconds` is less
    /// than 1.
    virtual bool Wait(int milliseconds, std::string_view debugInfo = {}) = 0;

    virtual void Resume(std::string_view debugInfo = {}) = 0;
    /// Asks the work to end, and wakes it.
    virtual void Shutdown() = 0;
    virtual bool IsShutdown() const = 0;
    /// Returns a token for other waits that `Shutdown` should end, too.
    virtual std::stop_token CancellationToken() const = 0;

    /// For the work itself: call this before waiting for the network, and `NetworkRequestResume` afterwards.
    virtual void NetworkRequestWait() = 0;
    virtual void NetworkRequestResume() = 0;
    virtual bool IsWaitingForNetwork() const = 0;

    virtual std::string LastDebugInfo() const = 0;
};

}  // namespace framework
