#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "framework/services/audio/IAudioManager.h"

namespace client {

/// Lets the player switch music and sounds off. What is off plays on unheard, and can be heard again at once.
class AudioManager final : public engine::Component, public framework::IAudioManager {
public:
    static void Describe(engine::Descriptor<AudioManager>&) {}

    bool MusicEnabled() const override { return _isMusicOn; }
    void SetMusicEnabled(bool isEnabled) override;
    bool SoundsEffectsEnabled() const override { return _areSoundsOn; }
    void SetSoundsEffectsEnabled(bool isEnabled) override;

private:
    void Awake() override;

    bool _isMusicOn = true;
    bool _areSoundsOn = true;
};

}  // namespace client
