#pragma once

#include <string>
#include <vector>

#include "engine/data/Descriptor.h"

namespace engine {

/// Events that share a volume.
struct AudioGroup {
    static void Describe(Descriptor<AudioGroup>& d);

    std::string name;
    /// An earlier group whose volume counts too.
    std::string parent;
    float volume = 1;
};

/// A number that the game sets and events follow.
struct AudioParameter {
    static void Describe(Descriptor<AudioParameter>& d);

    std::string name;
    float value = 0;
    /// How far the value moves in a second; 0 sets it at once.
    float seekSpeed = 0;
};

/// The groups and parameters that there are, in the file "audio/mix".
struct AudioMix {
    static void Describe(Descriptor<AudioMix>& d);

    std::vector<AudioGroup> groups;
    std::vector<AudioParameter> parameters;
};

}  // namespace engine
