#pragma once

#include <concepts>
#include <functional>

#include "framework/core/Bind.h"
#include "framework/core/WeakDelegate.h"

namespace framework {

/// The argument of events that have none.
struct Empty {};

/// A handler of a weak event, made from the result of `Bind` for a method or a free function.
template <class TEventArg>
class WeakEventHandler : public WeakDelegate {
public:
    template <auto METHOD, class T>
    WeakEventHandler(BoundMethod<METHOD, T> bound)
        : WeakDelegate(bound.target, &IDENTITY<METHOD>, &CallMethod<METHOD, T>) {}
    template <auto FUNCTION>
    WeakEventHandler(BoundMethod<FUNCTION>) : WeakDelegate(&IDENTITY<FUNCTION>, &CallFunction<FUNCTION>) {}

private:
    /// Its address identifies the method or function.
    template <auto METHOD>
    static constexpr char IDENTITY = 0;

    template <auto METHOD, class T>
    static void CallMethod(void* target, const void* arg) {
        T& object = *static_cast<T*>(target);
        if constexpr (requires { object.weak_from_this(); }) {
            // The handler may release the last reference to its own object.
            const auto keepAlive = object.weak_from_this().lock();
            CallWith<METHOD>(arg, object);
        } else {
            CallWith<METHOD>(arg, object);
        }
    }
    template <auto FUNCTION>
    static void CallFunction(void*, const void* arg) {
        CallWith<FUNCTION>(arg);
    }

    template <auto CALLABLE, class... Object>
    static void CallWith(const void* arg, Object&... object) {
        if constexpr (std::invocable<decltype(CALLABLE), Object&..., const TEventArg&>) {
            std::invoke(CALLABLE, object..., *static_cast<const TEventArg*>(arg));
        } else {
            std::invoke(CALLABLE, object...);
        }
    }
};

}  // namespace framework
