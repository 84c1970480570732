/*
 * Notes the frame in which a part is enabled and enters it in the stage's list.
 */
#include "engine/motion/MotionPart.h"

#include "engine/core/Engine.h"
#include "engine/motion/MotionStage.h"

namespace engine {

void MotionPart::OnEnable() {
    _startFrame = GetEngine().GetClock().Frame();
    GetEngine().Get<MotionStage>().Add(*this);
}

}  // namespace engine
