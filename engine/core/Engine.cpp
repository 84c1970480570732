/*
 * Runs the frame loop and owns the clock, the routines and the scene. Each Step first delivers
 * what was posted since the last one, then goes through input, updates, motion, layout and drawing
 * in a fixed order. Pause, focus and quit notices use the same queue as Post, so their handlers
 * run at the start of a frame and not inside the caller.
 */
#include "engine/core/Engine.h"

#include <chrono>
#include <thread>
#include <utility>

#include "engine/core/Log.h"

namespace engine {
namespace {

// Logs an exception instead of passing it on, so that one failing action doesn't keep the rest of
// the frame from running.
void Guard(const std::function<void()>& action, const char* during) {
    try {
        action();
    } catch (...) {
        log::Exception(std::current_exception(), during);
    }
}

}  // namespace

Engine* Engine::_current = nullptr;

Engine::Engine(EngineConfig config)
    : _config(std::move(config)),
      _clock(_config.time ? *_config.time : _realTime),
      _routines(_clock),
      _scene(*this) {
    // Throwing here leaves the running engine in place, because the destructor doesn't run for an
    // object whose constructor failed.
    if (_current) throw std::logic_error("an engine is already running");
    _current = this;
    log::SetMainThread();
}

Engine::~Engine() {
    // Must come before _current is cleared, since components reach the engine through Current()
    // while they are destroyed.
    _scene.DestroyAll();
    _current = nullptr;
}

Engine& Engine::Current() {
    if (!_current) throw std::logic_error("no engine is running");
    return *_current;
}

void Engine::Step() {
    _clock.BeginFrame();
    DeliverNotices();
    RunSteps(Phase::Input);
    _scene.StartAndUpdate();
    _routines.Step();
    RunSteps(Phase::Motion);
    RunSteps(Phase::Layout);
    _scene.LateUpdate();
    // LateUpdate may have changed the layout again, and drawing needs the final one.
    RunSteps(Phase::Layout);
    RunSteps(Phase::Draw);
    _scene.FreeDestroyed();
}

void Engine::Run() {
    using namespace std::chrono;
    auto next = steady_clock::now();
    while (!_hasQuit) {
        Step();
        // Without a target rate, the next frame follows at once. With 60, frames are 16,666,666 ns
        // apart.
        if (_targetFrameRate <= 0) continue;
        next += nanoseconds(1'000'000'000 / _targetFrameRate);
        // After a slow frame, time the next frames from now instead of rushing to catch up.
        if (const auto now = steady_clock::now(); next < now) next = now;
        std::this_thread::sleep_until(next);
    }
}

void Engine::AddStep(Phase phase, std::function<void()> step) {
    _steps[static_cast<std::size_t>(phase)].push_back(std::move(step));
}

void Engine::Post(std::function<void()> action) {
    const std::lock_guard lock(_postedMutex);
    _posted.push_back(std::move(action));
}

void Engine::NotifyPause(bool isPaused) {
    if (std::exchange(_isPaused, isPaused) == isPaused) return;
    // Can't wait for the posted action: Step begins the clock's frame before it delivers notices,
    // so the jump would already have happened.
    if (!isPaused) _clock.SkipGap();
    Post([this, isPaused] {
        _pausing.Raise(isPaused);
        _scene.NotifyPause(isPaused);
    });
}

void Engine::NotifyFocus(bool hasFocus) {
    Post([this, hasFocus] { _scene.NotifyFocus(hasFocus); });
}

void Engine::Quit() {
    // The frame that delivers this still runs to its end before Run returns. Further calls don't
    // raise the event again.
    Post([this] {
        if (_hasQuit) return;
        _hasQuit = true;
        _quitting.Raise();
    });
}

void Engine::DeliverNotices() {
    std::vector<std::function<void()>> posted;
    {
        // Holds the lock only for the swap, so that actions can call Post themselves. What they
        // post runs in the next frame.
        const std::lock_guard lock(_postedMutex);
        posted.swap(_posted);
    }
    for (const auto& action : posted) Guard(action, "Posted action");
}

void Engine::RunSteps(Phase phase) {
    const auto& steps = _steps[static_cast<std::size_t>(phase)];
    for (std::size_t i = 0; i < steps.size(); ++i) Guard(steps[i], "Engine step");
}

}  // namespace engine
