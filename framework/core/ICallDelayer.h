#pragma once

#include <functional>

namespace framework {

/// Makes delayed calls on the main thread. Any thread may request them; the delay starts when the request
/// reaches the main thread.
class ICallDelayer {
public:
    virtual ~ICallDelayer() = default;

    /// Waits in real time, not game time. Returns false if the call can't be scheduled.
    virtual bool TryToDelayCall(int delayInMilliseconds, std::function<void()> actionToCall) = 0;
    virtual bool TryToDelayCallFrames(int frames, std::function<void()> actionToCall) = 0;
};

}  // namespace framework
