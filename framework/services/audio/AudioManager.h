#pragma once

#include <map>

#include "engine/audio/Audio.h"
#include "engine/audio/AudioEmitter.h"
#include "framework/core/ILogger.h"
#include "framework/services/audio/AudioSettings.h"
#include "framework/services/audio/IAudioManager.h"

namespace framework {

/// Plays sounds and music with the engine's emitters. A game derives its own audio manager, which provides
/// the settings and can choose the music.
class AudioManager : public engine::Component, public IAudioManager {
public:
    static void Describe(engine::Descriptor<AudioManager>& d);

    bool Enabled() const override { return _enabled; }
    void SetEnabled(bool isEnabled) override;
    bool MusicEnabled() const override { return _musicEnabled; }
    void SetMusicEnabled(bool isEnabled) override;
    bool SoundsEffectsEnabled() const override { return _soundsEffectsEnabled; }
    void SetSoundsEffectsEnabled(bool isEnabled) override;

    void PlaySound(const IAudioResource* source, const engine::Object* context) override;
    void PlayMusic(const IAudioResource* audioSource, const engine::Object* context) override;
    void StopSound(const IAudioResource* source, const engine::Object* context) override;
    std::optional<Resources> TryGenerateAudioResources(Emitters emitters) override;

    void PlayMusic(const std::string& eventName, const engine::Object* context);
    void StopCurrentMusic();
    /// The event name of the music that was started last. Empty once it has been stopped, but not if its
    /// emitter has been destroyed.
    const std::string& CurrentMusicName() const { return _currentMusicName; }

    /// Sets a global parameter, which changes the sound of all events that use it.
    void TriggerParameter(const std::string& key, float value);

protected:
    void Awake() override;
    virtual const AudioSettings& Settings() const = 0;

private:
    void SetVolume(engine::AudioGroup* group, bool isOn) const;
    bool IsCurrent(const std::string& eventName) const;
    void StartMusic(engine::AudioEmitter& emitter, const std::string& eventName,
                    const engine::Object* context);
    const engine::AudioParameterDescription* FindParameter(const std::string& key);
    ILogger& Log();

    engine::Ref<engine::AudioEmitter> _musicEmitter;

    // The volume groups; null if a group doesn't exist.
    engine::AudioGroup* _master = nullptr;
    engine::AudioGroup* _music = nullptr;
    engine::AudioGroup* _effects = nullptr;
    bool _enabled = true;
    bool _musicEnabled = true;
    bool _soundsEffectsEnabled = true;

    std::string _currentMusicName;
    engine::Ref<engine::AudioEmitter> _currentMusicEmitter;
    std::map<std::string, engine::AudioParameterDescription> _parameters;
    std::unique_ptr<ILogger> _logger;
};

}  // namespace framework
