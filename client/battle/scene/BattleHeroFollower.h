#pragma once

#include "engine/stage/Camera.h"

namespace client {

/// Keeps a part of the user interface at the position of a hero in the battle scene.
class BattleHeroFollower final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleHeroFollower>& d);

    /// Moves `part` to where the battle scene's camera shows `point`.
    static void PutOver(engine::Node& part, const engine::Node& point, const engine::Camera& camera,
                        engine::Vec3 offset = {});

    /// If either is null, the part stays where it is.
    void Setup(engine::Node* targetTransform, engine::Camera* targetCamera);

private:
    /// Moves the part at once. If it is first activated during an `Update`, `LateUpdate` isn't called until
    /// the next frame.
    void OnEnable() override { LateUpdate(); }
    void LateUpdate() override;

    engine::Vec3 _offset;
    engine::Ref<engine::Node> _targetTransform;
    engine::Ref<engine::Camera> _targetCamera;
};

}  // namespace client
