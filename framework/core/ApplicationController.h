#pragma once

#include <string_view>

#include "engine/core/Node.h"
#include "framework/core/IApplicationController.h"
#include "framework/core/WeakEvent.h"

namespace framework {

/// Receives the engine's notices about the whole app (pause, focus, quit) and passes them to its handlers. It
/// uses a node of its own, which survives scene changes.
class ApplicationController final : public IApplicationController {
public:
    ApplicationController();
    ~ApplicationController() override;

    void AddOnApplicationQuit(const WeakEventHandler<Empty>& handler) override;
    void AddOnApplicationPause(const WeakEventHandler<bool>& handler) override;
    void AddOnApplicationFocus(const WeakEventHandler<bool>& handler) override;

    void NotifyApplicationPaused(bool paused) override;
    void NotifyApplicationFocused(bool focused) override;
    /// Calls all quit handlers. An exception in one of them is reported and doesn't stop the others.
    void NotifyApplicationQuitting();

private:
    void SetupBehaviour();

    WeakEvent<> _appQuitEvent;
    WeakEvent<bool> _appPauseEvent;
    WeakEvent<bool> _appFocusEvent;
    engine::Ref<engine::Node> _node;
};

}  // namespace framework
