/*
 * Moves its node to a touch and plays the particles there, once per touch. The start of a touch is
 * found by comparing this frame's state with the previous one.
 */
#include "client/visual/TouchEffect.h"

#include "engine/canvas/EventSystem.h"
#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "engine/render/View.h"

namespace client {

void TouchEffect::Describe(engine::Descriptor<TouchEffect>& d) {
    d.RequiredFields<&TouchEffect::_particle>();
}

void TouchEffect::Update() {
    const auto& events = GetEngine().Get<engine::EventSystem>();
    const bool isFirst = events.IsHeld(engine::PointerButton::Left);
    const bool isTouch = isFirst || events.IsHeld(engine::PointerButton::Right);
    // Pressing a second button while the first is held doesn't restart the effect.
    if (isTouch && !_wasTouch) {
        const engine::Vec2 place = isFirst ? events.PointerPosition() : engine::Vec2();
        Owner().SetWorldPosition(engine::View::Main().ToScene(place));
        // Removes what is left of the previous touch before playing again.
        StopSparks();
        _particle->Play();
    }
    _wasTouch = isTouch;
}

void TouchEffect::StopSparks() {
    _particle->Clear();
    _particle->Stop();
}

}  // namespace client
