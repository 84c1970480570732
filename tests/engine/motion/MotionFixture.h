#pragma once

#include "engine/canvas/CanvasRegistration.h"
#include "engine/motion/MotionRegistration.h"
#include "engine/motion/MotionStage.h"
#include "tests/engine/data/DataFixture.h"

namespace engine {

/// A scene with tweens and animators, and a clock that the tests advance.
class MotionFixture : public DataFixture {
protected:
    MotionFixture() {
        RegisterCanvas(types);
        RegisterMotion(types);
        AddMotionLoaders(*resources);
        engine.Step();
    }
    ~MotionFixture() override { engine.GetScene().DestroyAll(); }

    /// Runs one frame that takes this long.
    void Frame(double seconds) {
        time.Advance(seconds);
        engine.Step();
    }

    MotionStage stage{engine};
};

}  // namespace engine
