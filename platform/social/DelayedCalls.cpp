#include "platform/social/DelayedCalls.h"

#include "engine/core/Engine.h"

namespace platform {

void DelayedCalls::Add(double seconds, std::function<void()> call) {
    Wait(_engine.GetClock().RealTime() + seconds, std::move(call));
}

void DelayedCalls::Wait(double end, std::function<void()> call) {
    // What is posted runs once, at the beginning of the next frame.
    _engine.Post([this, isAlive = std::weak_ptr(_isAlive), end, call = std::move(call)] {
        if (isAlive.expired()) return;
        if (_engine.GetClock().RealTime() < end) return Wait(end, call);
        call();
    });
}

}  // namespace platform
