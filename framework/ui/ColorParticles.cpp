#include "framework/ui/ColorParticles.h"

#include "engine/stage/Particles.h"

namespace framework {

void ColorParticles::Describe(engine::Descriptor<ColorParticles>& d) {
    d.Fields<&ColorParticles::_doNotReplaceAlphaComponent, &ColorParticles::_particles>();
    d.Methods<&ColorParticles::SetColor>();
}

void ColorParticles::SetColor(const engine::Color& color) {
    for (const auto& particles : _particles) {
        if (!particles) continue;
        engine::ParticleColor start = particles->StartColor();
        start.color = _doNotReplaceAlphaComponent ? color.WithAlpha(start.color.a) : color;
        particles->SetStartColor(start);
    }
}

}  // namespace framework
