#pragma once

#include <functional>
#include <memory>

namespace engine {
class Engine;
}

namespace platform {

/// Calls on the main thread some time later, in real time. What is still to come is dropped with it.
class DelayedCalls {
public:
    explicit DelayedCalls(engine::Engine& engine) : _engine(engine) {}

    void Add(double seconds, std::function<void()> call);

private:
    void Wait(double end, std::function<void()> call);

    engine::Engine& _engine;
    const std::shared_ptr<const bool> _isAlive = std::make_shared<const bool>(true);
};

}  // namespace platform
