#include "client/battle/DicesFollower.h"

#include "engine/render/View.h"

namespace client {

void DicesFollower::Describe(engine::Descriptor<DicesFollower>& d) {
    d.Fields<&DicesFollower::_camera, &DicesFollower::_targetTransform>();
}

void DicesFollower::OnEnable() {
    if (!_camera || !_targetTransform) return;
    const engine::Vec2 screen = _camera->GetView().ToScreen(_targetTransform->WorldPosition());
    const engine::View view = engine::View::Main();
    if (view.ToLocal(Owner(), screen))
        Owner().SetWorldPosition(engine::Vec3(view.ToScene(screen), Owner().WorldPosition().z));
}

}  // namespace client
