#pragma once

#include <string>

#include "engine/data/Descriptor.h"

namespace framework {

/// The volume groups that can be switched on and off, and their volume in both states.
struct AudioSettings {
    static void Describe(engine::Descriptor<AudioSettings>& d);

    /// The group that contains both music and effects. If this is empty, no volume is ever changed.
    std::string masterVcaName;
    std::string sfxVcaName;
    std::string msxVcaName;
    float onVolume = 1;
    float offVolume = 0;
};

}  // namespace framework
