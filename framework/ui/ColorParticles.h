#pragma once

#include "engine/data/Descriptor.h"

namespace engine {
class Particles;
}

namespace framework {

/// Gives several particle effects a new start colour.
class ColorParticles : public engine::Component {
public:
    static void Describe(engine::Descriptor<ColorParticles>& d);

private:
    void SetColor(const engine::Color& color);

    bool _doNotReplaceAlphaComponent = false;
    std::vector<engine::Ref<engine::Particles>> _particles;
};

}  // namespace framework
