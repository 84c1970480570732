#pragma once

namespace framework {

/// Base class of the services that are registered with the service locator by type.
class ICustomService {
public:
    virtual ~ICustomService() = default;
};

}  // namespace framework
