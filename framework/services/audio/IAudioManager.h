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

/// Something that an audio manager can play, made by that manager.
class IAudioResource {
public:
    virtual ~IAudioResource() = default;
};

/// Plays the game's sounds and its music, and knows what the player wants to hear. What fails is logged, and
/// the game goes on without that sound. `context` is the scene object that the log names.
class IAudioManager : public ICustomService {
public:
    using Resources = std::vector<std::shared_ptr<const IAudioResource>>;
    using Emitters = std::span<const engine::Ref<engine::AudioEmitter>>;

    /// What is switched off plays on unheard, and can be heard again at once.
    virtual bool Enabled() const = 0;
    virtual void SetEnabled(bool isEnabled) = 0;
    /// This setting and the next one last.
    virtual bool MusicEnabled() const = 0;
    virtual void SetMusicEnabled(bool isEnabled) = 0;
    virtual bool SoundsEffectsEnabled() const = 0;
    virtual void SetSoundsEffectsEnabled(bool isEnabled) = 0;

    virtual void PlaySound(const IAudioResource* source, const engine::Object* context) = 0;
    /// In place of the music that plays. The same music goes on.
    virtual void PlayMusic(const IAudioResource* audioSource, const engine::Object* context) = 0;
    virtual void StopSound(const IAudioResource* source, const engine::Object* context) = 0;

    /// One for each emitter. Nothing when there are no emitters or one of them is missing.
    virtual std::optional<Resources> TryGenerateAudioResources(Emitters emitters) = 0;
};

}  // namespace framework
