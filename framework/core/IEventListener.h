#pragma once

namespace framework {

/// Receives events of exactly the class `TData`, see `EventsHub`.
template <class TData>
class IEventListener {
public:
    virtual ~IEventListener() = default;

    virtual void OnEvent(const TData& arg) = 0;
};

}  // namespace framework
