#pragma once

#include "engine/core/Node.h"
#include "engine/stage/Camera.h"

namespace client {

/// Puts its part of the user interface over a point of the battle scene whenever it appears. It stays there.
class DicesFollower final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DicesFollower>& d);

private:
    void OnEnable() override;

    /// The one that sees the point.
    engine::Ref<engine::Camera> _camera;
    engine::Ref<engine::Node> _targetTransform;
};

}  // namespace client
