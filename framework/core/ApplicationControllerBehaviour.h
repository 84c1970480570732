/*
 * Hands the engine's pause and focus notices to a controller that is set after the component has
 * been created. Until then the pointer is null and notices are dropped.
 */
#pragma once

#include "engine/core/Component.h"
#include "framework/core/IApplicationController.h"

namespace framework {

/// Forwards the engine's pause and focus notices to the application controller.
class ApplicationControllerBehaviour final : public engine::Component {
public:
    void SetApplicationController(IApplicationController* controller) { _applicationController = controller; }

private:
    void OnApplicationPause(bool isPaused) override {
        if (_applicationController) _applicationController->NotifyApplicationPaused(isPaused);
    }
    void OnApplicationFocus(bool hasFocus) override {
        if (_applicationController) _applicationController->NotifyApplicationFocused(hasFocus);
    }

    // Not owned. `ApplicationController` destroys this component's node in its destructor, which
    // keeps the pointer from dangling.
    IApplicationController* _applicationController = nullptr;
};

}  // namespace framework
