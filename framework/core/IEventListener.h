#pragma once

namespace framework {

/// Receives events of exactly this class, see `EventsHub`.
template <class TData>
class IEventListener {
public:
    virtual ~IEventListener() = default;

    virtual void OnEvent(const TData& arg) = 0;
};

}  // namespace framework
