#pragma once

namespace framework {

/// The switch of everything that only developers shall see.
class IDevTools {
public:
    virtual ~IDevTools() = default;

    virtual bool Enabled() const = 0;
};

}  // namespace framework
