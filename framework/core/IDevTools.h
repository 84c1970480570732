#pragma once

namespace framework {

/// Whether features meant only for developers are enabled.
class IDevTools {
public:
    virtual ~IDevTools() = default;

    virtual bool Enabled() const = 0;
};

}  // namespace framework
