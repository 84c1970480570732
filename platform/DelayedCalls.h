#pragma once

#include <functional>
#include <memory>

#include "engine/core/Engine.h"

namespace platform {

/// Runs functions on the main thread after a delay in real time. Destroying this object cancels all pending
/// calls.
class DelayedCalls {
public:
    explicit DelayedCalls(engine::Engine& engine) : _engine(engine) {}

    void Add(double seconds, std::function<void()> call) {
        Wait(_engine.GetClock().RealTime() + seconds, std::move(call));
    }

private:
    void Wait(double end, std::function<void()> call) {
        // A posted function runs only once, in the next frame, so `Wait` posts again until `end`.
        _engine.Post([this, isAlive = std::weak_ptr(_isAlive), end, call = std::move(call)] {
            if (isAlive.expired()) return;
            _engine.GetClock().RealTime() < end ? Wait(end, call) : call();
        });
    }

    engine::Engine& _engine;
    const std::shared_ptr<const bool> _isAlive = std::make_shared<const bool>(true);
};

}  // namespace platform
