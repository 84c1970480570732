#pragma once

namespace framework {

/// Work to do once per frame on the main thread, see `ServiceLocator::AddTicker`.
class IMainThreadTicker {
public:
    virtual ~IMainThreadTicker() = default;

    virtual void Tick() = 0;
};

}  // namespace framework
