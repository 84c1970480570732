#pragma once

namespace framework {

/// Checks whether the current thread is the main thread.
class IMainThreadChecker {
public:
    virtual ~IMainThreadChecker() = default;

    virtual bool AmIOnTheMainThread() const = 0;
};

}  // namespace framework
