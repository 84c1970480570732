#pragma once

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "engine/data/Template.h"

namespace client {

/// Starts what lets developers look into the game from another device.
class RemoteInspectorInitializer final : public engine::Component {
public:
    static void Describe(engine::Descriptor<RemoteInspectorInitializer>& d) {
        d.Fields<&RemoteInspectorInitializer::_prefab>();
    }

    /// Only once.
    void Initialize();

private:
    engine::TemplatePtr _prefab;
    engine::Ref<engine::Node> _initialized;
};

}  // namespace client
