#pragma once

#include <string>

#include "engine/core/Object.h"

namespace framework {

/// Base of everything that the events hub carries.
class IEventData {
public:
    virtual ~IEventData() = default;

    /// For the log.
    virtual std::string ToString() const { return engine::TypeName(typeid(*this)); }
};

}  // namespace framework
