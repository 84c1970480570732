/*
 * Places the view between the chest and this node's own origin at each late update, with an arc
 * added on top.
 */
#include "client/shop/ChestLeap.h"

namespace client {

void ChestLeap::Describe(engine::Descriptor<ChestLeap>& d) {
    d.RequiredFields<&ChestLeap::_view>();
    d.Fields<&ChestLeap::_chest, &ChestLeap::_way, &ChestLeap::_height>();
}

void ChestLeap::LateUpdate() {
    if (!_chest) return;
    const engine::Matrix toOwn = Owner().ToWorld().Inverse();
    const engine::Vec2 start = toOwn.Point(_chest->WorldPosition().XY());
    // A parabola that is 0 at both ends. Halfway it reaches the full height: 4 * _height * 0.5 *
    // 0.5 = _height.
    const float rise = 4 * _height * _way * (1 - _way);
    _view->SetAnchoredPosition(start * (1 - _way) + engine::Vec2{0, rise});
}

}  // namespace client
