#pragma once

#include <vector>

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace client {

/// The light over the dice, which turns while the battle behind them moves along. Their shadows follow.
class DicesLightBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DicesLightBehaviour>& d);

    /// Where the battle's camera is now.
    void OnCameraMove(float value);

private:
    /// Degrees, and the shadows' way, for each unit of the camera's.
    float _multiplier = 2;
    std::vector<engine::Ref<engine::Node>> _dicesShadows;
    float _currentValue = 0;
};

}  // namespace client
