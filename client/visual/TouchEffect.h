#pragma once

#include "engine/stage/Particles.h"

namespace client {

/// Answers each touch with sparks at the place of the finger.
class TouchEffect final : public engine::Component {
public:
    static void Describe(engine::Descriptor<TouchEffect>& d);

private:
    void Update() override;

    engine::Ref<engine::Particles> _particle;
    bool _wasTouch = false;
};

}  // namespace client
