#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "engine/motion/Mix.h"
#include "engine/motion/tween/Tween.h"
#include "engine/motion/tween/TweenRun.h"

namespace engine {

/// A tween that changes one value of its target.
template <class T>
class ValueTween : public Tween {
public:
    using Getter = std::function<T()>;
    using Setter = std::function<void(const T&)>;

    ValueTween() = default;
    ValueTween(Object& target, Getter get, Setter set, const T& to, float seconds)
        : Tween(std::make_shared<ValueRun>(target, std::move(get), std::move(set), to, seconds)) {}

    /// Sets this value now and starts from it, instead of from the value that the target has when the tween
    /// starts.
    ValueTween& From(const T& value) {
        if (!*this) return *this;
        Values().from = value;
        Values().hasFrom = true;
        Values().set(value);
        return *this;
    }

    /// Can also be called while the tween plays.
    void SetEnd(const T& value) {
        if (*this) Values().to = value;
    }

    using Tween::Restart;
    /// Plays the tween again with new values and a new duration.
    void Restart(const T& from, const T& to, float seconds) {
        if (!*this) return;
        From(from);
        Values().to = to;
        Values().duration = seconds;
        Restart();
    }

private:
    class ValueRun final : public TweenRun {
    public:
        ValueRun(Object& target, Getter getter, Setter setter, const T& end, float seconds)
            : TweenRun(target, seconds), get(std::move(getter)), set(std::move(setter)), to(end) {}

        Getter get;
        Setter set;
        T from{};
        T to;
        bool hasFrom = false;

    private:
        void Begin() override {
            if (!hasFrom) from = get();
        }
        void Show(float share, const Move&) override { set(Mix(from, to, ease.At(share))); }
    };

    ValueRun& Values() const { return static_cast<ValueRun&>(*Run()); }
};

}  // namespace engine
