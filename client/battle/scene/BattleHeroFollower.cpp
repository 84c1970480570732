#include "client/battle/scene/BattleHeroFollower.h"

#include "engine/core/Node.h"
#include "engine/render/View.h"

namespace client {

void BattleHeroFollower::Describe(engine::Descriptor<BattleHeroFollower>& d) {
    d.Fields<&BattleHeroFollower::_offset>();
}

void BattleHeroFollower::Setup(engine::Node* targetTransform, engine::Camera* targetCamera) {
    _targetTransform = targetTransform;
    _targetCamera = targetCamera;
}

void BattleHeroFollower::LateUpdate() {
    if (!_targetTransform || !_targetCamera) return;
    const engine::Vec2 screen = _targetCamera->GetView().ToScreen(_targetTransform->WorldPosition());
    const engine::View view = engine::View::Main();
    if (!view.ToLocal(Owner(), screen)) return;
    Owner().SetWorldPosition(engine::Vec3(view.ToScene(screen), Owner().WorldPosition().z) + _offset);
}

void BattlegroundNameSetter::Describe(engine::Descriptor<BattlegroundNameSetter>& d) {
    d.RequiredFields<&BattlegroundNameSetter::_battlegroundName>();
    d.Fields<&BattlegroundNameSetter::_translationTagPrefix>();
}

void BattlegroundNameSetter::Setup(std::int32_t placeIndex) {
    _battlegroundName->Setup(framework::SafeFormat("{0}_{1}", _translationTagPrefix, placeIndex), "");
    _battlegroundName->SetText();
}

}  // namespace client
