#pragma once

#include <vector>

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace client {

/// The light over the dice. When the battle's camera moves, the light turns and the shadows of the dice move.
class DicesLightBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DicesLightBehaviour>& d);

    /// `value` is the x position of the battle's camera.
    void OnCameraMove(float value);

private:
    /// How many degrees the light turns, and how far the shadows move, for each unit of camera movement.
    float _multiplier = 2;
    std::vector<engine::Ref<engine::Node>> _dicesShadows;
    float _currentValue = 0;
};

}  // namespace client
