/*
 * Creates a node whose behaviour reports pause and focus to this controller, while the notice of
 * quitting comes from the engine's own event. Each notice is logged and then raised as a weak
 * event. For pause and focus the time zone is read in between, so that the handlers already work
 * with the new one.
 */
#include "framework/core/ApplicationController.h"

#include <time.h>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "framework/core/ApplicationControllerBehaviour.h"
#include "framework/core/DoNotDestroyOnLoad.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {
namespace {

// Notices may come while the services aren't initialized. They are then passed on without a log
// line.
void Log(std::string_view text) {
    if (Services::Initialized()) Services::Log()->Info(text);
}

/// Reads the time zone again, since the player may have changed it while the app was in the background.
void ReadTimeZone() {
    tzset();
}

}  // namespace

ApplicationController::ApplicationController() {
    SetupBehaviour();
}

ApplicationController::~ApplicationController() {
    // The behaviour holds a plain pointer to this controller, so its node must not outlive it. The
    // reference is false if the node is already gone.
    if (_node) engine::Destroy(*_node);
}

void ApplicationController::AddOnApplicationQuit(const WeakEventHandler<Empty>& handler) {
    _appQuitEvent.Subscribe(handler);
}
void ApplicationController::AddOnApplicationPause(const WeakEventHandler<bool>& handler) {
    _appPauseEvent.Subscribe(handler);
}
void ApplicationController::AddOnApplicationFocus(const WeakEventHandler<bool>& handler) {
    _appFocusEvent.Subscribe(handler);
}

void ApplicationController::NotifyApplicationPaused(bool paused) {
    Log(SafeFormat("application paused: {0}", paused));
    ReadTimeZone();
    _appPauseEvent.Raise(paused);
}

void ApplicationController::NotifyApplicationFocused(bool focused) {
    Log(SafeFormat("application focused: {0}", focused));
    ReadTimeZone();
    _appFocusEvent.Raise(focused);
}

void ApplicationController::NotifyApplicationQuitting() {
    Log("application quitting");
    // Failures go to the engine's log, which doesn't depend on the services as `Log` does.
    _appQuitEvent.RaiseToAll(
        {}, [](const std::exception_ptr& failure) { engine::log::Exception(failure, "Quit handler"); });
}

// Needs a current engine with a scene, so the controller can't be created before them.
void ApplicationController::SetupBehaviour() {
    engine::Engine& engine = engine::Engine::Current();
    engine::Node& node = engine.GetScene().Create("ApplicationController");
    node.Add<DoNotDestroyOnLoad>();
    auto& behaviour = node.Add<ApplicationControllerBehaviour>();
    behaviour.SetApplicationController(this);
    engine.Quitting().Subscribe(&behaviour, [this] { NotifyApplicationQuitting(); });
    _node = &node;
}

}  // namespace framework
