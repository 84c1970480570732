/*
 * Places a part of the user interface over a point in the battle scene, again in each `LateUpdate`
 * while both target and camera are set. The battle camera turns the point into a screen position,
 * which the main view turns into a position in its own scene.
 */
#include "client/battle/scene/BattleHeroFollower.h"

#include "engine/core/Node.h"
#include "engine/render/View.h"

namespace client {

void BattleHeroFollower::Describe(engine::Descriptor<BattleHeroFollower>& d) {
    d.Fields<&BattleHeroFollower::_offset>();
}

void BattleHeroFollower::PutOver(engine::Node& part, const engine::Node& point, const engine::Camera& camera,
                                 engine::Vec3 offset) {
    const engine::Vec2 screen = camera.GetView().ToScreen(point.WorldPosition());
    const engine::View view = engine::View::Main();
    // If the screen position can't be converted, the part stays where it was.
    if (view.ToLocal(part, screen))
        part.SetWorldPosition(engine::Vec3(view.ToScene(screen), part.WorldPosition().z) + offset);
}

void BattleHeroFollower::Setup(engine::Node* targetTransform, engine::Camera* targetCamera) {
    _targetTransform = targetTransform;
    _targetCamera = targetCamera;
}

void BattleHeroFollower::LateUpdate() {
    if (!_targetTransform || !_targetCamera) return;
    PutOver(Owner(), *_targetTransform, *_targetCamera, _offset);
}

}  // namespace client
