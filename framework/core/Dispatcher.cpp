#include "framework/core/Dispatcher.h"

#include <exception>
#include <future>
#include <memory>
#include <utility>

#include "engine/core/Log.h"

namespace framework {

Dispatcher::Dispatcher(IApplicationController& applicationController)
    : _mainThreadId(std::this_thread::get_id()) {
    applicationController.AddOnApplicationQuit(Bind<&Dispatcher::OnAppQuit>(this));
}

bool Dispatcher::TryExecuteOnMainThread(std::function<void()> action) {
    if (AmIOnTheMainThread()) {
        if (action) action();
        return true;
    }
    const auto done = std::make_shared<std::promise<void>>();
    const std::future<void> hasRun = done->get_future();
    const bool isTaken = TryExecuteOnMainThreadAsync([done, action = std::move(action)] {
        try {
            if (action) action();
        } catch (...) {
            done->set_value();
            throw;
        }
        done->set_value();
    });
    if (isTaken) hasRun.wait();
    return isTaken;
}

bool Dispatcher::TryExecuteOnMainThreadAsync(std::function<void()> action) {
    {
        const std::lock_guard lock(_sync);
        if (_isAppShuttingDown) return false;
        if (action) _actionsQueue.push_back(std::move(action));
    }
    _hasActions = true;
    return true;
}

void Dispatcher::Tick() {
    if (!_hasActions) return;
    while (const auto action = TakeNext()) action();
}

void Dispatcher::OnAppQuit() {
    {
        const std::lock_guard lock(_sync);
        _isAppShuttingDown = true;
    }
    // This may be the last call that runs actions, so a failure must not stop the remaining ones.
    while (const auto action = TakeNext()) {
        try {
            action();
        } catch (...) {
            engine::log::Exception(std::current_exception(), "Main-thread action while quitting");
        }
    }
}

std::function<void()> Dispatcher::TakeNext() {
    const std::lock_guard lock(_sync);
    if (_actionsQueue.empty()) {
        _hasActions = false;
        return nullptr;
    }
    std::function<void()> action = std::move(_actionsQueue.front());
    _actionsQueue.pop_front();
    return action;
}

}  // namespace framework
