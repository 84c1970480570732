#pragma once

#include "engine/stage/Particles.h"

namespace client {

/// Answers each touch with sparks at the place of the finger.
class TouchEffect final : public engine::Component {
public:
    static void Describe(engine::Descriptor<TouchEffect>& d);

private:
    /// Particles play when they appear, which is no touch yet.
    void Start() override { Quench(); }
    void Update() override;
    void Quench();

    engine::Ref<engine::Particles> _particle;
    bool _wasTouch = false;
};

}  // namespace client
