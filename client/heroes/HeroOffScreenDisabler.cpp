/*
 * Each frame, activates the figure of the current gender if the camera sees the collider's bounds,
 * and deactivates it if not. `Force` suspends this until `ClearForced`, and the figures of a group
 * share one limit through a static map.
 */
#include "client/heroes/HeroOffScreenDisabler.h"

#include <unordered_map>

#include "engine/core/Engine.h"

namespace client {

using game::model::PlayerGender;

void HeroOffScreenDisabler::Describe(engine::Descriptor<HeroOffScreenDisabler>& d) {
    d.RequiredFields<&HeroOffScreenDisabler::_collider>();
    d.Fields<&HeroOffScreenDisabler::_camera, &HeroOffScreenDisabler::_targetMale,
             &HeroOffScreenDisabler::_targetFemale, &HeroOffScreenDisabler::_activateGroup>();
}

bool HeroOffScreenDisabler::IsOffScreen() const {
    return _camera && !_camera->Sees(_collider->WorldBounds());
}

engine::Node* HeroOffScreenDisabler::GetTarget() const {
    return _gender == PlayerGender::Male ? _targetMale.Get() : _targetFemale.Get();
}

void HeroOffScreenDisabler::SetGender(PlayerGender gender) {
    _gender = gender;
    // Only the other figure is switched off here; `Update` activates the new one once it's on
    // screen.
    engine::Node* const other = gender == PlayerGender::Male ? _targetFemale.Get() : _targetMale.Get();
    if (other) other->SetActive(false);
}

void HeroOffScreenDisabler::Update() {
    engine::Node* const target = GetTarget();
    if (_forced || !target) return;
    const bool isOnScreen = !IsOffScreen();
    if (isOnScreen && !target->IsActiveSelf() && !_activateGroup.empty()) {
        // The frame in which a figure of each group was last activated.
        static std::unordered_map<std::string, int> enabledGroups;
        const int frame = GetEngine().GetClock().Frame();
        // If three figures of a group return in frame 100, the first finds an older number and
        // goes on. The others find 100 and wait; one follows in frame 101, the last in 102.
        if (std::exchange(enabledGroups[_activateGroup], frame) == frame) return;
    }
    target->SetActive(isOnScreen);
}

void HeroOffScreenDisabler::Force(bool isActive) {
    _forced = true;
    if (engine::Node* const target = GetTarget()) target->SetActive(isActive);
}

}  // namespace client
