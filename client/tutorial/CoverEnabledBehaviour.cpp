#include "client/tutorial/CoverEnabledBehaviour.h"

#include <algorithm>

#include "engine/motion/tween/Tweens.h"

namespace client {

using game::model::CoverType;

namespace {

constexpr float COVERING_SECONDS = 1;

}  // namespace

void CoverEnabledBehaviour::Describe(engine::Descriptor<CoverEnabledBehaviour>& d) {
    d.Fields<&CoverEnabledBehaviour::_types>();
    d.RequiredFields<&CoverEnabledBehaviour::_switch, &CoverEnabledBehaviour::_image>();
}

void CoverEnabledBehaviour::OnEvent(const game::model::CoverEnabledEventData& cover) {
    if (cover.type != CoverType::All && std::ranges::find(_types, cover.type) == _types.end()) return;
    _coloring.Kill();
    _switch->SetState(cover.enabled);
    _image->SetTapTarget(cover.blockRaycast);
    if (!cover.enabled) return _image->SetColor(cover.color);
    _coloring = engine::tween::Color(*_image, cover.color, COVERING_SECONDS);
    _coloring.SetRealTime();
}

}  // namespace client
