#pragma once

#include <string>

#include "engine/core/Object.h"

namespace framework {

/// Base class of all events that are raised through the events hub.
class IEventData {
public:
    virtual ~IEventData() = default;

    /// Returns a description for the log.
    virtual std::string ToString() const { return engine::TypeName(typeid(*this)); }
};

}  // namespace framework
