#pragma once

#include <memory>
#include <utility>

namespace framework {

/// Base class of objects that aren't scene objects but handle weak events or are called back later, such as
/// services, rules and data.
class WeakTarget {
public:
    WeakTarget(const WeakTarget&) = delete;
    WeakTarget& operator=(const WeakTarget&) = delete;

protected:
    WeakTarget() : _life(std::make_shared<char>()) {}
    ~WeakTarget() = default;

    /// Returns a callback that does nothing once this object has been destroyed.
    template <class F>
    auto WhileAlive(F call) const {
        return [life = std::weak_ptr(_life), call = std::move(call)](auto&&... args) {
            if (!life.expired()) call(std::forward<decltype(args)>(args)...);
        };
    }

private:
    friend class WeakDelegate;
    /// Weak references to this expire when the object is destroyed.
    std::shared_ptr<const void> _life;
};

}  // namespace framework
