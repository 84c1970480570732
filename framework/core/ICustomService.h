#pragma once

namespace framework {

/// What the service locator keeps by its type.
class ICustomService {
public:
    virtual ~ICustomService() = default;
};

}  // namespace framework
