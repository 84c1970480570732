#pragma once

#include <deque>
#include <functional>
#include <utility>

#include "engine/core/Ref.h"

namespace engine {

/// A list of listeners, which `Raise` calls in the order in which they subscribed. They can be added and
/// removed during that call; new ones are called from the next time on. An exception in a listener skips the
/// remaining ones and reaches the caller of `Raise`.
template <class... Args>
class Signal {
public:
    using Listener = std::function<void(Args...)>;

    /// `Subscribe<&ShopPanel::OnOffers>(this)` calls the method as long as its object exists. This also works
    /// in a constructor.
    template <auto METHOD, class T>
    void Subscribe(T* target) {
        _entries.push_back(
            {target, true, &IDENTITY<METHOD>, [target](Args... args) { (target->*METHOD)(args...); }});
    }
    template <auto METHOD, class T>
    void Unsubscribe(T* target) {
        const Ref<Object> owner(target);
        RemoveWhere([&](const Entry& e) { return e.method == &IDENTITY<METHOD> && e.owner.IsSameAs(owner); });
    }

    /// Calls the listener as long as the owner exists. Only `Clear` removes it sooner.
    void Subscribe(Object* owner, Listener listener) {
        _entries.push_back({owner, true, nullptr, std::move(listener)});
    }
    /// Calls the listener until `Clear` is called.
    void Subscribe(Listener listener) { _entries.push_back({nullptr, false, nullptr, std::move(listener)}); }

    void Clear() {
        RemoveWhere([](const Entry&) { return true; });
    }

    void Raise(Args... args) {
        struct Nesting {
            explicit Nesting(Signal& s) : signal(s) { ++signal._depth; }
            ~Nesting() {
                --signal._depth;
                signal.RemoveWhere([](const Entry& e) { return !e.IsAlive(); });
            }
            Signal& signal;
        };
        const Nesting nesting(*this);
        const std::size_t count = _entries.size();
        for (std::size_t i = 0; i < count; ++i)
            if (_entries[i].IsAlive()) _entries[i].call(args...);
    }

private:
    /// The address of this constant identifies a method.
    template <auto METHOD>
    static constexpr char IDENTITY = 0;

    struct Entry {
        Ref<Object> owner;
        bool hasOwner;
        const char* method;
        Listener call;
        bool isGone = false;

        bool IsAlive() const { return !isGone && (!hasOwner || owner); }
    };

    template <class Predicate>
    void RemoveWhere(Predicate matches) {
        if (_depth == 0) {
            std::erase_if(_entries, matches);
            return;
        }
        for (Entry& entry : _entries)
            if (matches(entry)) entry.isGone = true;
    }

    /// A deque, because entries must not move in memory while others are added.
    std::deque<Entry> _entries;
    int _depth = 0;
};

}  // namespace engine
