#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/audio/Sound.h"
#include "engine/data/Curve.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// What a global parameter changes in an event while it plays: factors by the parameter's value.
struct AudioControl {
    static void Describe(Descriptor<AudioControl>& d);

    std::string parameter;
    std::optional<Curve> volume;
    std::optional<Curve> pitch;
};

/// What is heard when the game plays an event of this name.
struct AudioEvent {
    static void Describe(Descriptor<AudioEvent>& d);

    /// One of them is played, by chance and never the same twice running. In a loop the others follow.
    std::vector<std::shared_ptr<const Sound>> sounds;
    /// Instead of chance: the parameter whose value, rounded, is the number of the sound, from 0.
    std::string choice;
    std::string group;
    float volume = 1;
    float pitch = 1;
    /// The pitch is higher or lower by up to this share.
    float pitchVariation = 0;
    bool loops = false;
    float fadeIn = 0;
    float fadeOut = 0;
    std::vector<AudioControl> controls;
};

}  // namespace engine
