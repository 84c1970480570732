#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/audio/Sound.h"
#include "engine/data/Curve.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Lets a global parameter control an event while it plays. The curves map the parameter's value to a factor
/// for the event's volume or pitch.
struct AudioControl {
    static void Describe(Descriptor<AudioControl>& d);

    std::string parameter;
    std::optional<Curve> volume;
    std::optional<Curve> pitch;
};

/// A sound effect or a piece of music that the game plays by name: its recordings, and how to play them.
struct AudioEvent {
    static void Describe(Descriptor<AudioEvent>& d);

    /// One of these is chosen at random. If there are several, the same one is never chosen twice in a row. A
    /// loop continues with the others in order.
    std::vector<std::shared_ptr<const Sound>> sounds;
    /// A parameter that chooses the sound instead: its rounded value is the index in `sounds`. A loop then
    /// repeats only this sound.
    std::string choice;
    std::string group;
    float volume = 1;
    float pitch = 1;
    /// The pitch varies at random by up to this fraction, up or down.
    float pitchVariation = 0;
    bool loops = false;
    /// Whether a loop continues where it was last stopped instead of starting from the beginning. Has no
    /// effect if a parameter chooses the sound.
    bool resumes = false;
    /// Whether the sounds are played in order instead of at random, such as the notes of a scale. If the
    /// event is started several times in the same frame, it plays only once. The last sound is repeated until
    /// all playbacks have ended; after that, the first one is next.
    bool inOrder = false;
    float fadeIn = 0;
    float fadeOut = 0;
    std::vector<AudioControl> controls;
};

}  // namespace engine
