#include "framework/services/audio/AudioManager.h"

#include "engine/core/Engine.h"
#include "framework/core/Format.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace framework {
namespace {

constexpr const char* MUSIC_TAG = "fmod_audio_music_enabled";
constexpr const char* SOUND_TAG = "fmod_audio_sound_enabled";

struct AudioResource final : IAudioResource {
    explicit AudioResource(engine::Ref<engine::AudioEmitter> e) : emitter(std::move(e)) {}

    engine::Ref<engine::AudioEmitter> emitter;
};

/// Returns null if the resource wasn't created by an `AudioManager`, or if its emitter has been destroyed.
engine::AudioEmitter* EmitterOf(const IAudioResource* source) {
    const auto* const resource = dynamic_cast<const AudioResource*>(source);
    return resource ? resource->emitter.Get() : nullptr;
}

std::string TypeOf(const IAudioResource* source) {
    return source ? engine::TypeName(typeid(*source)) : "null";
}

bool IsOn(const char* preference) {
    return Services::Core()->Preferences().GetInt(preference, 1) == 1;
}

}  // namespace

void AudioManager::Describe(engine::Descriptor<AudioManager>& d) {
    d.RequiredFields<&AudioManager::_musicEmitter>();
}

void AudioManager::Awake() {
    Services::Core()->AddService<IAudioManager>(this);
    Log().Info("initializing " + engine::TypeName(typeid(*this)));
    const AudioSettings& settings = Settings();
    if (settings.masterVcaName.empty()) return;
    auto& audio = GetEngine().Get<engine::Audio>();
    _master = audio.FindGroup(settings.masterVcaName);
    _music = audio.FindGroup(settings.msxVcaName);
    _effects = audio.FindGroup(settings.sfxVcaName);
    SetMusicEnabled(IsOn(MUSIC_TAG));
    SetSoundsEffectsEnabled(IsOn(SOUND_TAG));
    SetEnabled(_enabled);
}

void AudioManager::SetEnabled(bool isEnabled) {
    _enabled = isEnabled;
    SetVolume(_master, isEnabled);
}

void AudioManager::SetMusicEnabled(bool isEnabled) {
    _musicEnabled = isEnabled;
    SetVolume(_music, isEnabled);
    Services::Core()->Preferences().SetInt(MUSIC_TAG, isEnabled);
}

void AudioManager::SetSoundsEffectsEnabled(bool isEnabled) {
    _soundsEffectsEnabled = isEnabled;
    SetVolume(_effects, isEnabled);
    Services::Core()->Preferences().SetInt(SOUND_TAG, isEnabled);
}

void AudioManager::SetVolume(engine::AudioGroup* group, bool isOn) const {
    if (group) group->volume = isOn ? Settings().onVolume : Settings().offVolume;
}

void AudioManager::PlaySound(const IAudioResource* source, const engine::Object* context) {
    if (engine::AudioEmitter* const emitter = EmitterOf(source)) {
        Log().Info("playing sound: " + emitter->EventName(), context);
        try {
            return emitter->Play();
        } catch (const std::exception& e) {
            Log().Warning(std::string("play sound exception: ") + e.what(), context);
        }
    }
    Log().Warning("cannot play sound, source: " + TypeOf(source), context);
}

void AudioManager::StopSound(const IAudioResource* source, const engine::Object* context) {
    if (!source) return Log().Info("not stopping sound, source is null", context);
    engine::AudioEmitter* const emitter = EmitterOf(source);
    if (!emitter) return;
    Log().Info("stopping sound: " + emitter->EventName(), context);
    emitter->Stop();
    // Forget the name: otherwise `PlayMusic` would assume that this music is still playing.
    if (_currentMusicEmitter == emitter) _currentMusicName.clear();
}

void AudioManager::PlayMusic(const IAudioResource* audioSource, const engine::Object* context) {
    if (!dynamic_cast<const AudioResource*>(audioSource))
        return Log().Warning("play music, unknown audio source: " + TypeOf(audioSource), context);
    engine::AudioEmitter* const emitter = EmitterOf(audioSource);
    if (emitter) StartMusic(*emitter, emitter->EventName(), context);
}

void AudioManager::PlayMusic(const std::string& eventName, const engine::Object* context) {
    if (IsCurrent(eventName)) return;
    // Stop the current music before `_musicEmitter`, which may be playing it, gets another event.
    StopCurrentMusic();
    _musicEmitter->SetEventName(eventName);
    _musicEmitter->ResetDescription();
    StartMusic(*_musicEmitter, eventName, context);
}

bool AudioManager::IsCurrent(const std::string& eventName) const {
    return _currentMusicEmitter && eventName == _currentMusicName;
}

void AudioManager::StartMusic(engine::AudioEmitter& emitter, const std::string& eventName,
                              const engine::Object* context) {
    if (IsCurrent(eventName)) return;
    StopCurrentMusic();
    _currentMusicEmitter = &emitter;
    _currentMusicName = eventName;
    Log().Info("playing music: " + eventName, context);
    try {
        emitter.Play();
    } catch (const std::exception& e) {
        Log().Warning(std::string("play music exception: ") + e.what(), context);
    }
}

void AudioManager::StopCurrentMusic() {
    if (!_currentMusicEmitter || _currentMusicName.empty()) return;
    Log().Info("stopping music: " + _currentMusicName);
    _currentMusicEmitter->Stop();
    _currentMusicName.clear();
}

void AudioManager::TriggerParameter(const std::string& key, float value) {
    if (key.empty()) return Log().Warning("trying to trigger empty parameter");
    const engine::AudioParameterDescription* const parameter = FindParameter(key);
    if (!parameter) return Log().Warning("cannot find audio parameter: " + key);
    Log().Info(SafeFormat("setting parameter: {0} = {1}", key, value));
    const engine::AudioResult result = GetEngine().Get<engine::Audio>().SetParameter(parameter->id, value);
    if (result != engine::AudioResult::Ok)
        Log().Error(SafeFormat("failed to set parameter {0}: {1}", key, engine::EnumName(result)));
}

const engine::AudioParameterDescription* AudioManager::FindParameter(const std::string& key) {
    if (const auto known = _parameters.find(key); known != _parameters.end()) return &known->second;
    const auto found = GetEngine().Get<engine::Audio>().FindParameter(key);
    return found ? &_parameters.emplace(key, *found).first->second : nullptr;
}

std::optional<IAudioManager::Resources> AudioManager::TryGenerateAudioResources(Emitters emitters) {
    if (emitters.empty()) return std::nullopt;
    Resources resources;
    for (const engine::Ref<engine::AudioEmitter>& emitter : emitters) {
        if (!emitter) return std::nullopt;
        resources.push_back(std::make_shared<AudioResource>(emitter));
    }
    return resources;
}

ILogger& AudioManager::Log() {
    if (!_logger) _logger = Services::Log()->GetWrapper("AUDIO");
    return *_logger;
}

}  // namespace framework
