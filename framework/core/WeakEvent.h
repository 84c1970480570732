#pragma once

#include <concepts>
#include <cstddef>

#include "framework/core/WeakDelegates.h"
#include "framework/core/WeakEventHandler.h"

namespace framework {

/// Calls its handlers in the order in which they subscribed. It doesn't keep their objects alive, and skips
/// those that no longer exist. Each time the event is raised, it calls the handlers that are subscribed at
/// that moment, even if they unsubscribe meanwhile. It can be used on any thread; handlers run on the thread
/// that raises it. An object whose handler may be called on another thread must derive from
/// `std::enable_shared_from_this`, be owned by a shared pointer and subscribe only after its constructor has
/// finished, so that it can't be destroyed during the call.
///
///     tabs.TabChangedEvent().Subscribe<&ShopPanel::OnTab>(this);
template <class TEventArg = Empty>
class WeakEvent {
public:
    /// Returns false if the handler is already subscribed or its object no longer exists.
    bool Subscribe(const WeakEventHandler<TEventArg>& handler) { return _handlers.Add(handler); }
    template <auto METHOD, class T>
    bool Subscribe(T* target) {
        return Subscribe(Bind<METHOD>(target));
    }

    void Unsubscribe(const WeakEventHandler<TEventArg>& handler) { _handlers.Remove(handler); }
    template <auto METHOD, class T>
    void Unsubscribe(T* target) {
        Unsubscribe(Bind<METHOD>(target));
    }

    /// Calls all handlers. An exception skips the remaining ones and reaches the caller.
    void Raise(const TEventArg& e) const { _handlers.Call(&e); }
    void Raise() const requires std::same_as<TEventArg, Empty> { Raise(Empty()); }
    /// Calls all handlers and passes exceptions to `onFailure`, for events that every handler must receive.
    void RaiseToAll(const TEventArg& e, WeakDelegates::FailureHandler onFailure) const {
        _handlers.Call(&e, onFailure);
    }

    /// May include handlers whose objects no longer exist. They are removed when the event is next raised.
    std::size_t HandlerCount() const { return _handlers.Count(); }

private:
    WeakDelegates _handlers;
};

}  // namespace framework
