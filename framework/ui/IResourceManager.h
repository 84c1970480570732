#pragma once

#include <string>

#include "engine/core/Node.h"
#include "framework/core/ICustomService.h"
#include "framework/core/WeakEvent.h"

namespace framework {

/// Creates and destroys copies of templates. Another implementation can be registered as a service.
class IResourceManager : public ICustomService {
public:
    /// Both events pass the name of the original.
    virtual WeakEvent<std::string>& BeforeInstantiate() = 0;
    virtual WeakEvent<std::string>& AfterInstantiate() = 0;

    /// If `worldPositionStays` is set, the copy keeps its position in the scene; otherwise it keeps its
    /// position relative to the parent.
    virtual engine::Node& Instantiate(const engine::Node& source, engine::Node* parent,
                                      bool worldPositionStays) = 0;
    /// Copies the component's whole node and returns the copy of the component.
    virtual engine::Component& Instantiate(const engine::Component& source, engine::Node* parent,
                                           bool worldPositionStays) = 0;
    virtual void Destroy(engine::Node& source) = 0;
    virtual void Destroy(engine::Component& source) = 0;
};

}  // namespace framework
