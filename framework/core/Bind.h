#pragma once

#include <concepts>
#include <functional>

#include "engine/core/Ref.h"

namespace framework {

/// A callback that does nothing once its target, a scene object, has been destroyed. If `call` has no
/// parameters, the callback accepts any arguments and ignores them.
template <class F>
class BoundCall {
public:
    BoundCall(engine::Ref<engine::Object> target, F call)
        : _target(std::move(target)), _call(std::move(call)) {}

    template <class... Args>
    requires(std::invocable<const F&, Args...> || std::invocable<const F&>) auto operator()(
        Args&&... args) const {
        if constexpr (std::invocable<const F&, Args...>) {
            using Result = std::invoke_result_t<const F&, Args...>;
            return _target ? std::invoke(_call, std::forward<Args>(args)...) : Result();
        } else {
            return (*this)();
        }
    }

private:
    engine::Ref<engine::Object> _target;
    F _call;
};

/// The result of `Bind` for a method or a free function. It converts to a handler of a weak event and, for a
/// scene object's method, also to a callback. The bound function must take all arguments of the event or
/// callback, or none.
template <auto METHOD, class T = void>
struct BoundMethod {
    template <class R, class... Args>
    operator std::function<R(Args...)>() const {
        return BoundCall(target, [t = target](Args... args) -> R {
            if constexpr (std::invocable<decltype(METHOD), T&, Args...>)
                return std::invoke(METHOD, *t, std::forward<Args>(args)...);
            else
                return std::invoke(METHOD, *t);
        });
    }

    T* target = nullptr;
};

/// Returns a callback or a handler of a weak event that does nothing once `target` has been destroyed. Use it
/// for everything that calls a scene object back later, such as requests, timers and popups. It can also be
/// used in constructors.
///
///     controller.AddOnApplicationPause(Bind<&Game::OnPause>(this));
///     runner->ScheduleWithSeconds(Bind<&ShopPanel::Refresh>(this), 2);
///     gifts.Collect(id, Bind(this, [this, id](bool success) { ShowCollected(id, success); }));
template <auto METHOD, class T>
BoundMethod<METHOD, T> Bind(T* target) {
    return {target};
}
template <std::derived_from<engine::Object> T, class F>
BoundCall<F> Bind(T* target, F call) {
    return {target, std::move(call)};
}
/// Returns a handler for weak events that calls a free function.
template <auto FUNCTION>
BoundMethod<FUNCTION> Bind() {
    return {};
}

}  // namespace framework
