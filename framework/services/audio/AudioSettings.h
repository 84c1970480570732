#pragma once

#include <string>

#include "engine/data/Descriptor.h"

namespace framework {

/// Which volume groups the player's switches belong to, and how loud a group is when it is on and off.
struct AudioSettings {
    static void Describe(engine::Descriptor<AudioSettings>& d);

    /// Of everything. Without it no volume is ever changed.
    std::string masterVcaName;
    std::string sfxVcaName;
    std::string msxVcaName;
    float onVolume = 1;
    float offVolume = 0;
};

}  // namespace framework
