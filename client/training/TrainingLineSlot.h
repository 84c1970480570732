#pragma once

#include "client/battle/preview/BattleLineSlot.h"
#include "engine/canvas/Canvas.h"
#include "framework/ui/TutorialTag.h"

namespace client {

/// One line of the training battle. Only the last one is still on.
class TrainingLineSlot final : public BattleLineSlotBase {
public:
    static void Describe(engine::Descriptor<TrainingLineSlot>& d);

    void Setup(const Line& line);
    void EnterTraining();

    /// These do something only for the line that is meant.
    void AddCanvas(std::int32_t outpost);
    void RemoveCanvas(std::int32_t outpost);

private:
    /// 1 for the line that is on.
    engine::Ref<framework::MultiSwitch> _timerSwitch;
    engine::Ref<framework::TutorialTag> _tutorialTag;
    /// Only while the line is lifted.
    engine::Ref<engine::Canvas> _canvas;
};

}  // namespace client
