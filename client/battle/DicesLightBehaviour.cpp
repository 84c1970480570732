/*
 * Turns the light relative to its current rotation, but places the shadows absolutely.
 */
#include "client/battle/DicesLightBehaviour.h"

namespace client {

void DicesLightBehaviour::Describe(engine::Descriptor<DicesLightBehaviour>& d) {
    d.Fields<&DicesLightBehaviour::_multiplier, &DicesLightBehaviour::_dicesShadows>();
    d.Methods<&DicesLightBehaviour::OnCameraMove>();
}

void DicesLightBehaviour::OnCameraMove(float value) {
    // With a multiplier of 2, going from 1 to 3 turns the light by -4 and puts shadows at x = -6.
    const float change = std::exchange(_currentValue, value) - value;
    Owner().SetWorldRotation(Owner().WorldRotation() + change * _multiplier);
    for (const auto& shadow : _dicesShadows)
        if (shadow) shadow->SetLocalPosition({-_multiplier * value, 0, 0});
}

}  // namespace client
