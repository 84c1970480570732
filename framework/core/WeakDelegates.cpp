#include "framework/core/WeakDelegates.h"

#include <mutex>
#include <vector>

namespace framework {

struct WeakDelegates::State {
    using List = std::vector<WeakDelegate>;

    /// Returns the list so that it can be changed. Copies it first if a running `Call` uses it, because that
    /// call must keep the handlers with which it started.
    List& Writable() {
        if (handlers.use_count() > 1) handlers = std::make_shared<List>(*handlers);
        return *handlers;
    }

    std::mutex mutex;
    /// Running calls share this list. They acquire and release it under the lock, so `Writable` can rely on
    /// the use count.
    std::shared_ptr<List> handlers = std::make_shared<List>();
    /// The event's own reference to this state. Each running `Call` has its own, because a handler may
    /// destroy the event that calls it.
    std::shared_ptr<State> self;
};

/// A running `Call`: holds the handlers that were subscribed when it started.
struct WeakDelegates::RunningCall {
    explicit RunningCall(const State& s) : state(s.self) {
        const std::lock_guard lock(state->mutex);
        handlers = state->handlers;
    }
    ~RunningCall() {
        const std::lock_guard lock(state->mutex);
        handlers.reset();
        if (hasDestroyedHandlers)
            std::erase_if(state->Writable(), [](const WeakDelegate& h) { return !h.IsAlive(); });
    }

    std::shared_ptr<State> state;
    std::shared_ptr<const State::List> handlers;
    bool hasDestroyedHandlers = false;
};

WeakDelegates::~WeakDelegates() {
    State* const state = _state;
    if (!state) return;
    // Release the event's own reference. A `Call` that is still running has its own, which keeps the state
    // alive until it ends.
    const std::shared_ptr<State> last = std::move(state->self);
}

bool WeakDelegates::Add(const WeakDelegate& handler) {
    if (!handler.IsAlive()) return false;
    State& state = GetOrCreateState();
    const std::lock_guard lock(state.mutex);
    for (const WeakDelegate& existing : *state.handlers)
        if (existing == handler) return false;
    state.Writable().push_back(handler);
    return true;
}

void WeakDelegates::Remove(const WeakDelegate& handler) {
    State* state = _state.load(std::memory_order_acquire);
    if (!state) return;
    const std::lock_guard lock(state->mutex);
    std::erase(state->Writable(), handler);
}

std::size_t WeakDelegates::Count() const {
    State* state = _state.load(std::memory_order_acquire);
    if (!state) return 0;
    const std::lock_guard lock(state->mutex);
    return state->handlers->size();
}

void WeakDelegates::Call(const void* arg, FailureHandler onFailure) const {
    const State* state = _state.load(std::memory_order_acquire);
    if (!state) return;
    RunningCall call(*state);
    for (const WeakDelegate& handler : *call.handlers) {
        try {
            if (!handler.TryCall(arg)) call.hasDestroyedHandlers = true;
        } catch (...) {
            if (!onFailure) throw;
            onFailure(std::current_exception());
        }
    }
}

WeakDelegates::State& WeakDelegates::GetOrCreateState() {
    if (State* state = _state.load(std::memory_order_acquire)) return *state;
    auto created = std::make_shared<State>();
    created->self = created;
    State* existing = nullptr;
    if (_state.compare_exchange_strong(existing, created.get(), std::memory_order_acq_rel)) return *created;
    created->self.reset();
    return *existing;
}

}  // namespace framework
