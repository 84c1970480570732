#pragma once

#include "engine/core/Node.h"
#include "engine/stage/Camera.h"

namespace client {

/// Puts its node over a point of the battle scene each time it is enabled, but doesn't follow the point
/// afterwards. No template uses this yet.
class DicesFollower final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DicesFollower>& d);

private:
    void OnEnable() override;

    /// The camera that shows the point.
    engine::Ref<engine::Camera> _camera;
    engine::Ref<engine::Node> _targetTransform;
};

}  // namespace client
