#pragma once

#include <functional>

namespace framework {

/// Calls something later on the main thread; any thread may ask. The delay begins when the main thread hears
/// of it.
class ICallDelayer {
public:
    virtual ~ICallDelayer() = default;

    /// Real time. False when the call will not be made.
    virtual bool TryToDelayCall(int delayInMilliseconds, std::function<void()> actionToCall) = 0;
    virtual bool TryToDelayCallFrames(int frames, std::function<void()> actionToCall) = 0;
};

}  // namespace framework
