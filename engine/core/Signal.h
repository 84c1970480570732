#pragma once

#include <deque>
#include <functional>
#include <utility>

#include "engine/core/Ref.h"

namespace engine {

/// Tells its listeners in the order in which they came. Listeners may come and go while they are told; those
/// who come then are told the next time. What a listener throws ends the telling and reaches the one who
/// raised it.
template <class... Args>
class Signal {
public:
    using Listener = std::function<void(Args...)>;

    /// `Subscribe<&ShopPanel::OnOffers>(this)` calls the method as long as its object lives. Works inside a
    /// constructor too.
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

    /// Calls the listener as long as the owner lives. It is dropped by Clear alone.
    void Subscribe(Object* owner, Listener listener) {
        _entries.push_back({owner, true, nullptr, std::move(listener)});
    }
    /// Calls the listener as long as the signal lives.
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
    /// Its address tells one method from another.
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

    /// Entries stay where they are while others are added.
    std::deque<Entry> _entries;
    int _depth = 0;
};

}  // namespace engine
