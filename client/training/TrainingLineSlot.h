#pragma once

#include "client/battle/preview/BattleLineSlot.h"
#include "engine/canvas/Canvas.h"
#include "framework/ui/TutorialTag.h"

namespace client {

/// A line of the training battle. Only the last line is still being fought.
class TrainingLineSlot final : public BattleLineSlotBase {
public:
    static void Describe(engine::Descriptor<TrainingLineSlot>& d);

    void Setup(const Line& line);
    void EnterTraining();

    /// Bring the line in front of the guild master's message, which darkens the screen, and put it back. Both
    /// do nothing unless `outpost` is this line's index.
    void AddCanvas(std::int32_t outpost);
    void RemoveCanvas(std::int32_t outpost);

private:
    /// 1 for the line that is still being fought.
    engine::Ref<framework::MultiSwitch> _timerSwitch;
    engine::Ref<framework::TutorialTag> _tutorialTag;
    /// Null unless `AddCanvas` has brought the line to the front.
    engine::Ref<engine::Canvas> _canvas;
};

}  // namespace client
