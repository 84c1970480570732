/*
 * Checks a request, builds the wait for it and starts a `CallAfter` routine on the main thread; a
 * request from another thread goes through the dispatcher and enters `TryToStart` a second time
 * there.
 */
#include "framework/core/CallDelayer.h"

#include <utility>

#include "framework/core/CallAfter.h"

namespace framework {

bool CallDelayer::TryToDelayCall(int delayInMilliseconds, std::function<void()> actionToCall) {
    if (!actionToCall) return Refuse("Action to call is null");
    // The cast comes before the division, so fractions survive: 1500 ms gives 1.5 s, not 1 s.
    return TryToStart(engine::RealSeconds(static_cast<float>(delayInMilliseconds) / 1000),
                      std::move(actionToCall));
}

bool CallDelayer::TryToDelayCallFrames(int frames, std::function<void()> actionToCall) {
    if (!actionToCall) return Refuse("Action to call is null");
    if (frames < 1) return Refuse("frames parameter need to be 1 or grater");
    return TryToStart(engine::Frames(frames), std::move(actionToCall));
}

template <class Condition>
bool CallDelayer::TryToStart(Condition wait, std::function<void()> actionToCall) {
    if (_mainThreadChecker.AmIOnTheMainThread())
        return _coroutineRunner && _coroutineRunner->Run(CallAfter(wait, std::move(actionToCall)));
    // The caller gets the dispatcher's result; what the second `TryToStart` returns is dropped.
    // The lambda holds `this`, so the delayer must outlive the queued work.
    return _dispatcher.TryExecuteOnMainThreadAsync(
        [this, wait, action = std::move(actionToCall)] { TryToStart(wait, action); });
}

bool CallDelayer::Refuse(std::string_view reason) {
    _logger.Error(reason);
    return false;
}

}  // namespace framework
