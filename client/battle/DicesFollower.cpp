/*
 * Positions the component's node on enabling through a helper of BattleHeroFollower, and leaves it
 * alone without a camera or target.
 */
#include "client/battle/DicesFollower.h"

#include "client/battle/scene/BattleHeroFollower.h"

namespace client {

void DicesFollower::Describe(engine::Descriptor<DicesFollower>& d) {
    d.Fields<&DicesFollower::_camera, &DicesFollower::_targetTransform>();
}

void DicesFollower::OnEnable() {
    if (_camera && _targetTransform) BattleHeroFollower::PutOver(Owner(), *_targetTransform, *_camera);
}

}  // namespace client
