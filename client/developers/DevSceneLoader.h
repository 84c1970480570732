#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Adds a scene in builds for developers.
class DevSceneLoader final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DevSceneLoader>& d) { d.Fields<&DevSceneLoader::_sceneName>(); }

private:
    void Awake() override;
    engine::Routine Load();

    std::string _sceneName;
};

}  // namespace client
