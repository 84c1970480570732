#include "client/services/AudioManager.h"

#include "engine/audio/Audio.h"
#include "engine/core/Engine.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace client {
namespace {

struct Switch {
    const char* group;
    const char* preference;
};
constexpr Switch MUSIC{"music", "fmod_audio_music_enabled"};
constexpr Switch SOUNDS{"effects", "fmod_audio_sound_enabled"};

engine::Preferences& Preferences() {
    return framework::Services::Core()->Preferences();
}

bool IsOn(const Switch& which) {
    return Preferences().GetInt(which.preference, 1) == 1;
}

void Turn(engine::Engine& engine, const Switch& which, bool isOn) {
    if (engine::AudioGroup* const group = engine.Get<engine::Audio>().FindGroup(which.group))
        group->volume = isOn ? 1 : 0;
    Preferences().SetInt(which.preference, isOn);
}

}  // namespace

void AudioManager::SetMusicEnabled(bool isEnabled) {
    _isMusicOn = isEnabled;
    Turn(GetEngine(), MUSIC, isEnabled);
}

void AudioManager::SetSoundsEffectsEnabled(bool isEnabled) {
    _areSoundsOn = isEnabled;
    Turn(GetEngine(), SOUNDS, isEnabled);
}

void AudioManager::Awake() {
    SetMusicEnabled(IsOn(MUSIC));
    SetSoundsEffectsEnabled(IsOn(SOUNDS));
    framework::Services::Core()->AddService<framework::IAudioManager>(this);
}

}  // namespace client
