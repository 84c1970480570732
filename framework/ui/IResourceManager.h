#pragma once

#include <string>

#include "engine/core/Node.h"
#include "framework/core/ICustomService.h"
#include "framework/core/WeakEvent.h"

namespace framework {

/// Makes and ends the copies of templates. Another one may be registered in its place.
class IResourceManager : public ICustomService {
public:
    /// Both with the original's name.
    virtual WeakEvent<std::string>& BeforeInstantiate() = 0;
    virtual WeakEvent<std::string>& AfterInstantiate() = 0;

    /// The copy keeps its place in the scene, or else its place under the parent.
    virtual engine::Node& Instantiate(const engine::Node& source, engine::Node* parent,
                                      bool worldPositionStays) = 0;
    /// Copies the component's whole node and answers the component's copy.
    virtual engine::Component& Instantiate(const engine::Component& source, engine::Node* parent,
                                           bool worldPositionStays) = 0;
    virtual void Destroy(engine::Node& source) = 0;
    virtual void Destroy(engine::Component& source) = 0;
};

}  // namespace framework
