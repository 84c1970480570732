/*
 * Compares each reported part with the last known value and plays a sound if they differ. Enabling
 * forgets the known values, and one flag shared by all parts limits the sounds to one per Begin.
 */
#include "client/heroes/HeroLookChangedSounds.h"

#include <utility>

namespace client {

void HeroLookChangedSounds::Describe(engine::Descriptor<HeroLookChangedSounds>& d) {
    using Sounds = HeroLookChangedSounds;
    d.Fields<&Sounds::_armorLoadedSound, &Sounds::_hairLoadedSound, &Sounds::_eyesLoadedSound,
             &Sounds::_faceAddLoadedSound, &Sounds::_weaponLoadedSound, &Sounds::_skinColorChangedSound,
             &Sounds::_hairColorChangedSound, &Sounds::_faceAddColorChangedSound>();
}

void HeroLookChangedSounds::OnEnable() {
    for (Id* const id :
         {&_armorLoaded, &_hairLoaded, &_eyesLoaded, &_faceAddLoaded, &_weaponLoaded, &_skinColor})
        id->reset();
    _hairColor.clear();
    _faceAddColor.clear();
}

void HeroLookChangedSounds::PlayIfChanged(Id& known, std::uint64_t id, const Sound& sound) {
    // The new value is stored even if no sound follows. For example, reports of 5, 5 and 7 after
    // enabling play once, at 7.
    const Id former = std::exchange(known, id);
    if (former && former != id) Play(sound);
}

void HeroLookChangedSounds::PlayIfChanged(std::string& known, const std::string& color, const Sound& sound) {
    const std::string former = std::exchange(known, color);
    if (!former.empty() && former != color) Play(sound);
}

void HeroLookChangedSounds::Play(const Sound& sound) {
    // A part without a sound leaves the flag unset, so a later part can still be heard.
    if (_played || !sound) return;
    _played = true;
    sound->Play();
}

}  // namespace client
