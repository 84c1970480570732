#pragma once

#include <memory>
#include <utility>

namespace framework {

/// Base of those who are no scene objects and yet handle weak events, or are called back later: services,
/// rules and data.
class WeakTarget {
public:
    WeakTarget(const WeakTarget&) = delete;
    WeakTarget& operator=(const WeakTarget&) = delete;

protected:
    WeakTarget() : _life(std::make_shared<char>()) {}
    ~WeakTarget() = default;

    /// A callback that does nothing once this is gone.
    template <class F>
    auto WhileAlive(F call) const {
        return [life = std::weak_ptr(_life), call = std::move(call)](auto&&... args) {
            if (!life.expired()) call(std::forward<decltype(args)>(args)...);
        };
    }

private:
    friend class WeakDelegate;
    /// Ends with the object.
    std::shared_ptr<const void> _life;
};

}  // namespace framework
