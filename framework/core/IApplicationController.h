#pragma once

#include "framework/core/WeakEventHandler.h"

namespace framework {

/// Calls handlers on the main thread when the app is paused or resumed, gets or loses the focus, or quits:
///
///     controller.AddOnApplicationPause(Bind<&Game::OnPause>(this));
class IApplicationController {
public:
    virtual ~IApplicationController() = default;

    /// Adds a handler that is called once, in the last frame. By then the dispatcher and the background
    /// threads accept no more work.
    virtual void AddOnApplicationQuit(const WeakEventHandler<Empty>& handler) = 0;
    /// Adds a handler that gets true when the app is paused and false when it is resumed.
    virtual void AddOnApplicationPause(const WeakEventHandler<bool>& handler) = 0;
    virtual void AddOnApplicationFocus(const WeakEventHandler<bool>& handler) = 0;

    virtual void NotifyApplicationPaused(bool paused) = 0;
    virtual void NotifyApplicationFocused(bool focused) = 0;
};

}  // namespace framework
