#pragma once

#include <string>
#include <vector>

#include "engine/data/Descriptor.h"

namespace engine {

/// A group of events that share a volume.
struct AudioGroup {
    static void Describe(Descriptor<AudioGroup>& d);

    std::string name;
    /// A group that is listed before this one. Its volume also applies to this group.
    std::string parent;
    float volume = 1;
};

/// A global number that the game sets. Events can use it to control their volume and pitch, or to choose
/// their sound.
struct AudioParameter {
    static void Describe(Descriptor<AudioParameter>& d);

    std::string name;
    float value = 0;
    /// How much the value can change per second. 0 changes it immediately.
    float seekSpeed = 0;
};

/// All groups and parameters, from the file "audio/mix".
struct AudioMix {
    static void Describe(Descriptor<AudioMix>& d);

    std::vector<AudioGroup> groups;
    std::vector<AudioParameter> parameters;
};

}  // namespace engine
