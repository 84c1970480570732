#pragma once

#include "engine/core/Component.h"

namespace framework {

/// Keeps its node when another scene is loaded.
class DoNotDestroyOnLoad final : public engine::Component {
    void Awake() override;
};

}  // namespace framework
