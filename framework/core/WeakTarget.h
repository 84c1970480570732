#pragma once

#include <memory>

namespace framework {

/// Base of those who are no scene objects and yet handle weak events: services, rules and data.
class WeakTarget {
public:
    WeakTarget(const WeakTarget&) = delete;
    WeakTarget& operator=(const WeakTarget&) = delete;

protected:
    WeakTarget() : _life(std::make_shared<char>()) {}
    ~WeakTarget() = default;

private:
    friend class WeakDelegate;
    /// Ends with the object.
    std::shared_ptr<const void> _life;
};

}  // namespace framework
