#pragma once

#include "engine/core/Component.h"

namespace engine {

/// A component that moves by itself, such as an animator. While it is enabled, `Move` is called in each
/// frame, after all `Update` calls and routines.
class MotionPart : public Component {
protected:
    /// Advances the movement. `seconds` is the time since the last frame, or 0 in the frame in which the
    /// component was enabled. Not called while no time passes, such as at a time scale of 0.
    virtual void Move(float seconds) = 0;

    void OnEnable() override;

    /// Whether the component ignores the game's time scale.
    bool _isRealTime = false;

private:
    friend class MotionStage;

    int _startFrame = 0;
    /// Whether the component is in the list of the `MotionStage`.
    bool _isListed = false;
};

}  // namespace engine
