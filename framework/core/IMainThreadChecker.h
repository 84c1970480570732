#pragma once

namespace framework {

/// Tells the main thread from the others.
class IMainThreadChecker {
public:
    virtual ~IMainThreadChecker() = default;

    virtual bool AmIOnTheMainThread() const = 0;
};

}  // namespace framework
