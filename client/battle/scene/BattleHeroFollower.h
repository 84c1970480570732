#pragma once

#include "engine/stage/Camera.h"

namespace client {

/// Keeps a part of the user interface over a hero of the battle scene.
class BattleHeroFollower final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleHeroFollower>& d);

    /// Puts a part of the user interface where the camera of the battle scene sees the point.
    static void PutOver(engine::Node& part, const engine::Node& point, const engine::Camera& camera,
                        engine::Vec3 offset = {});

    /// Null for both leaves it where it is.
    void Setup(engine::Node* targetTransform, engine::Camera* targetCamera);

private:
    /// Nothing is to be seen at the former one's place.
    void OnEnable() override { LateUpdate(); }
    void LateUpdate() override;

    engine::Vec3 _offset;
    engine::Ref<engine::Node> _targetTransform;
    engine::Ref<engine::Camera> _targetCamera;
};

}  // namespace client
