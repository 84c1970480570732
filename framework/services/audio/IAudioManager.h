#pragma once

#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/Ref.h"
#include "framework/core/ICustomService.h"

namespace engine {
class AudioEmitter;
class Object;
}  // namespace engine

namespace framework {

/// A sound or a piece of music that can be played. Only the kind of audio manager that created it can play
/// it.
class IAudioResource {
public:
    virtual ~IAudioResource() = default;
};

/// Plays the game's sounds and music, and stores whether the player wants to hear them. Errors are logged,
/// and the game continues without that sound. `context` is the scene object that the log names.
class IAudioManager : public ICustomService {
public:
    using Resources = std::vector<std::shared_ptr<const IAudioResource>>;
    using Emitters = std::span<const engine::Ref<engine::AudioEmitter>>;

    /// Whether sound is on at all. Sounds that are switched off keep playing silently, so they can be heard
    /// again at once.
    virtual bool Enabled() const = 0;
    virtual void SetEnabled(bool isEnabled) = 0;
    /// The settings for music and for sound effects are kept between runs, but `Enabled` isn't.
    virtual bool MusicEnabled() const = 0;
    virtual void SetMusicEnabled(bool isEnabled) = 0;
    virtual bool SoundsEffectsEnabled() const = 0;
    virtual void SetSoundsEffectsEnabled(bool isEnabled) = 0;

    virtual void PlaySound(const IAudioResource* source, const engine::Object* context) = 0;
    /// Stops the current music and plays this instead. Does nothing if the same music is already playing.
    virtual void PlayMusic(const IAudioResource* audioSource, const engine::Object* context) = 0;
    virtual void StopSound(const IAudioResource* source, const engine::Object* context) = 0;

    /// Creates a resource for each emitter. Returns nothing if there are no emitters or one of them is
    /// missing.
    virtual std::optional<Resources> TryGenerateAudioResources(Emitters emitters) = 0;
};

}  // namespace framework
