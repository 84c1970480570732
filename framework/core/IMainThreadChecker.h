/*
 * Lets code ask whether the calling thread is the main one.
 */
#pragma once

namespace framework {

class IMainThreadChecker {
public:
    virtual ~IMainThreadChecker() = default;

    virtual bool AmIOnTheMainThread() const = 0;
};

}  // namespace framework
