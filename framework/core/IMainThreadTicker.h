#pragma once

namespace framework {

/// Does its work once per frame on the main thread, see `ServiceLocator::AddTicker`.
class IMainThreadTicker {
public:
    virtual ~IMainThreadTicker() = default;

    virtual void Tick() = 0;
};

}  // namespace framework
