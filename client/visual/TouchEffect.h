#pragma once

#include "engine/stage/Particles.h"

namespace client {

/// Shows sparks where the player touches the screen.
class TouchEffect final : public engine::Component {
public:
    static void Describe(engine::Descriptor<TouchEffect>& d);

private:
    /// Stops the particles, which start to play when they are activated: nothing has been touched yet.
    void Start() override { StopSparks(); }
    void Update() override;
    void StopSparks();

    engine::Ref<engine::Particles> _particle;
    bool _wasTouch = false;
};

}  // namespace client
