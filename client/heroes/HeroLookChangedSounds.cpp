#include "client/heroes/HeroLookChangedSounds.h"

#include <utility>

#include "engine/core/Engine.h"

namespace client {
namespace {

/// If a look starts to change within this many frames after the figure was enabled, it was chosen before
/// that.
constexpr int ENABLING_FRAMES = 5;

}  // namespace

void HeroLookChangedSounds::Describe(engine::Descriptor<HeroLookChangedSounds>& d) {
    using Sounds = HeroLookChangedSounds;
    d.Fields<&Sounds::_armorLoadedSound, &Sounds::_hairLoadedSound, &Sounds::_eyesLoadedSound,
             &Sounds::_faceAddLoadedSound, &Sounds::_weaponLoadedSound, &Sounds::_skinColorChangedSound,
             &Sounds::_hairColorChangedSound, &Sounds::_faceAddColorChangedSound>();
}

void HeroLookChangedSounds::Begin() {
    _played = GetEngine().GetClock().Frame() - _enabledFrame <= ENABLING_FRAMES;
}

void HeroLookChangedSounds::OnEnable() {
    _enabledFrame = GetEngine().GetClock().Frame();
}

void HeroLookChangedSounds::PlayIfChanged(Id& known, std::uint64_t id, const Sound& sound) {
    const Id former = std::exchange(known, id);
    if (former && former != id) Play(sound);
}

void HeroLookChangedSounds::PlayIfChanged(std::string& known, const std::string& color, const Sound& sound) {
    const std::string former = std::exchange(known, color);
    if (!former.empty() && former != color) Play(sound);
}

void HeroLookChangedSounds::Play(const Sound& sound) {
    if (_played || !sound) return;
    _played = true;
    sound->Play();
}

}  // namespace client
