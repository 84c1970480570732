#pragma once

#include "framework/core/ICustomService.h"

namespace framework {

/// What the player wants to hear. Both settings last.
class IAudioManager : public framework::ICustomService {
public:
    virtual bool MusicEnabled() const = 0;
    virtual void SetMusicEnabled(bool isEnabled) = 0;
    virtual bool SoundsEffectsEnabled() const = 0;
    virtual void SetSoundsEffectsEnabled(bool isEnabled) = 0;
};

}  // namespace framework
