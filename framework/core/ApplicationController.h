#pragma once

#include <string_view>

#include "engine/core/Node.h"
#include "framework/core/IApplicationController.h"
#include "framework/core/WeakEvent.h"

namespace framework {

/// Hears of the app's life from the engine, through a scene object of its own that survives every scene.
class ApplicationController final : public IApplicationController {
public:
    ApplicationController();
    ~ApplicationController() override;

    void AddOnApplicationQuit(const WeakEventHandler<Empty>& handler) override;
    void AddOnApplicationPause(const WeakEventHandler<bool>& handler) override;
    void AddOnApplicationFocus(const WeakEventHandler<bool>& handler) override;

    void NotifyApplicationPaused(bool paused) override;
    void NotifyApplicationFocused(bool focused) override;
    /// What one handler throws is reported; the others are told all the same.
    void NotifyApplicationQuitting();

private:
    void SetupBehaviour();

    WeakEvent<> _appQuitEvent;
    WeakEvent<bool> _appPauseEvent;
    WeakEvent<bool> _appFocusEvent;
    engine::Ref<engine::Node> _node;
};

}  // namespace framework
