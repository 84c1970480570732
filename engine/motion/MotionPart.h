#pragma once

#include "engine/core/Component.h"

namespace engine {

/// A component that moves by itself in every frame, after all Updates and routines, as animators do.
class MotionPart : public Component {
protected:
    /// Not called while its time stands still. 0 seconds in the frame in which it was switched on, whose time
    /// had passed before.
    virtual void Move(float seconds) = 0;

    void OnEnable() override;

    /// Whether it takes no notice of the game's time scale.
    bool _isRealTime = false;

private:
    friend class MotionStage;

    int _startFrame = 0;
    /// Whether the stage knows it.
    bool _isListed = false;
};

}  // namespace engine
