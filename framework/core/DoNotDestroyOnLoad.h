#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace framework {

/// Keeps its node when another scene is loaded.
class DoNotDestroyOnLoad final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DoNotDestroyOnLoad>&) {}

private:
    void Awake() override;
};

}  // namespace framework
