/*
 * Fades an image to the colour that an event asks for, and sets a switch that tells whether the
 * cover is shown.
 */
#include "client/tutorial/CoverEnabledBehaviour.h"

#include <algorithm>

#include "engine/motion/tween/Tweens.h"

namespace client {

using game::model::CoverType;

namespace {

constexpr float COVERING_SECONDS = 1;
constexpr float UNCOVERING_SECONDS = 0.2f;

}  // namespace

void CoverEnabledBehaviour::Describe(engine::Descriptor<CoverEnabledBehaviour>& d) {
    d.Fields<&CoverEnabledBehaviour::_types>();
    d.RequiredFields<&CoverEnabledBehaviour::_switch, &CoverEnabledBehaviour::_image>();
}

void CoverEnabledBehaviour::OnEvent(const game::model::CoverEnabledEventData& cover) {
    if (cover.type != CoverType::All && std::ranges::find(_types, cover.type) == _types.end()) return;
    // Otherwise, a fade-out that is still running could set the switch to 0 after the cover has
    // been requested again.
    _coloring.Kill();
    _image->SetTapTarget(cover.blockRaycast);
    _coloring =
        engine::tween::Color(*_image, cover.color, cover.enabled ? COVERING_SECONDS : UNCOVERING_SECONDS);
    _coloring.SetRealTime();
    // Showing switches at once, so that the fade-in is visible. Hiding waits for the fade-out.
    if (cover.enabled) return _switch->SetState(1);
    _coloring.OnComplete(this, [this] { _switch->SetState(0); });
}

}  // namespace client
