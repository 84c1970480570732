#pragma once

#include <optional>
#include <string>

#include "framework/services/audio/PlayAudio.h"

namespace client {

/// Plays a sound when a figure's look changes: the one for the first part that changes. Belongs on the same
/// node as the figure's `HeroRendererInstance`, which reports all changes except those of weapons and mounts.
/// After the component has been enabled, the first report of each part is silent.
class HeroLookChangedSounds final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroLookChangedSounds>& d);

    /// Call this when the look starts to change. At most one sound is played until the next call.
    void Begin() { _played = false; }

    void OnArmorLoaded(std::uint64_t id) { PlayIfChanged(_armorLoaded, id, _armorLoadedSound); }
    void OnHairLoaded(std::uint64_t id) { PlayIfChanged(_hairLoaded, id, _hairLoadedSound); }
    void OnEyesLoaded(std::uint64_t id) { PlayIfChanged(_eyesLoaded, id, _eyesLoadedSound); }
    void OnFaceAddLoaded(std::uint64_t id) { PlayIfChanged(_faceAddLoaded, id, _faceAddLoadedSound); }
    void OnWeaponLoaded(std::uint64_t id) { PlayIfChanged(_weaponLoaded, id, _weaponLoadedSound); }
    void OnSkinColorChanged(std::uint64_t id) { PlayIfChanged(_skinColor, id, _skinColorChangedSound); }
    void OnHairColorChanged(const std::string& color) {
        PlayIfChanged(_hairColor, color, _hairColorChangedSound);
    }
    void OnFaceAddColorChanged(const std::string& color) {
        PlayIfChanged(_faceAddColor, color, _faceAddColorChangedSound);
    }

private:
    using Sound = engine::Ref<framework::PlayAudio>;
    using Id = std::optional<std::uint64_t>;

    void OnEnable() override;

    void PlayIfChanged(Id& known, std::uint64_t id, const Sound& sound);
    /// An item without a colour of its own has an empty `color`. Changing from such an item to a coloured one
    /// is silent.
    void PlayIfChanged(std::string& known, const std::string& color, const Sound& sound);
    void Play(const Sound& sound);

    Sound _armorLoadedSound;
    Sound _hairLoadedSound;
    Sound _eyesLoadedSound;
    Sound _faceAddLoadedSound;
    Sound _weaponLoadedSound;
    Sound _skinColorChangedSound;
    Sound _hairColorChangedSound;
    Sound _faceAddColorChangedSound;

    Id _armorLoaded;
    Id _hairLoaded;
    Id _eyesLoaded;
    Id _faceAddLoaded;
    Id _weaponLoaded;
    Id _skinColor;
    std::string _hairColor;
    std::string _faceAddColor;
    bool _played = false;
};

}  // namespace client
