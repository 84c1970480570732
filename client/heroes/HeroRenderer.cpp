#include "client/heroes/HeroRenderer.h"

namespace client {
namespace {

constexpr engine::NameHash EMOTION("emotion");

}  // namespace

void HeroRenderer::Describe(engine::Descriptor<HeroRenderer>& d) {
    d.RequiredFields<&HeroRenderer::_figure>();
}

void HeroRenderer::SetupEmotion(AvatarEmotion emotion) {
    _emotion = emotion;
    if (Owner().IsActive()) _figure->SetInt(EMOTION, static_cast<int>(emotion));
}

void HeroRenderer::OnEnable() {
    // Animators forget while they are away.
    SetupEmotion(_emotion);
}

}  // namespace client
