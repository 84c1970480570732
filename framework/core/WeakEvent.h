#pragma once

#include <concepts>
#include <cstddef>

#include "framework/core/WeakDelegates.h"
#include "framework/core/WeakEventHandler.h"

namespace framework {

/// Tells its handlers, in the order in which they came, without keeping their objects alive: who is gone is
/// no longer told. A round reaches those who were there when it began, also if they leave meanwhile. Any
/// thread may use it; handlers run on the raising one. Who may be told on another thread than its own is held
/// by a shared pointer and subscribes when it is complete: so it can't go away while it is told.
///
///     tabs.TabChangedEvent().Subscribe<&ShopPanel::OnTab>(this);
template <class TEventArg = Empty>
class WeakEvent {
public:
    /// False when the handler is there already or its object is missing.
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

    /// What a handler throws ends the round and reaches the caller.
    void Raise(const TEventArg& e) const { _handlers.Call(&e); }
    void Raise() const requires std::same_as<TEventArg, Empty> { Raise(Empty()); }
    /// Reports what handlers throw and goes on: for news that everybody has to get.
    void RaiseToAll(const TEventArg& e, WeakDelegates::FailureHandler onFailure) const {
        _handlers.Call(&e, onFailure);
    }

    /// With those who are gone but have not been noticed yet.
    std::size_t HandlerCount() const { return _handlers.Count(); }

private:
    WeakDelegates _handlers;
};

}  // namespace framework
