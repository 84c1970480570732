#pragma once

#include "framework/core/WeakEventHandler.h"

namespace framework {

/// Tells what happens to the app as a whole, on the main thread:
///
///     controller.AddOnApplicationPause(Bind<&Game::OnPause>(this));
class IApplicationController {
public:
    virtual ~IApplicationController() = default;

    /// Once, in the last frame. By then the dispatcher and the background threads take no new work.
    virtual void AddOnApplicationQuit(const WeakEventHandler<Empty>& handler) = 0;
    /// True when the app goes to sleep, false when it wakes.
    virtual void AddOnApplicationPause(const WeakEventHandler<bool>& handler) = 0;
    virtual void AddOnApplicationFocus(const WeakEventHandler<bool>& handler) = 0;

    virtual void NotifyApplicationPaused(bool paused) = 0;
    virtual void NotifyApplicationFocused(bool focused) = 0;
};

}  // namespace framework
