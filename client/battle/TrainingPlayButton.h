#pragma once

#include "client/battle/PlayButton.h"
#include "client/battle/Trainings.h"

namespace client {

/// Rolls the dice in a training. Each request contains the number of a step, by which the server chooses the
/// faces.
class TrainingPlayButton final : public PlayButton {
public:
    static void Describe(engine::Descriptor<TrainingPlayButton>& d);

    /// Makes the next roll a critical attack by sending it as `stepNo`, a step for which the server always
    /// returns this result. Reset when the button is disabled.
    void ForceCritAttack(std::int32_t stepNo) { _forcedStep = stepNo; }
    /// Returns the training, or null if the button isn't set up for one.
    Trainings::Training Data() const { return Trainings::Find(BattleId().value_or(0)); }

protected:
    void OnDisable() override;
    void LateUpdate() override;
    bool CanPlay() override;
    bool Run() override;
    bool BringsLevelUp() const override;
    float LevelUpDelay() const override { return 1.5f; }

private:
    /// Whether the dice have to wait until the tutorial has reached the same step.
    bool IsAhead() const;
    void OnSuccess(const Trainings::Training& training);

    engine::Event<> _onRollSuccessEvent;
    std::optional<std::int32_t> _forcedStep;
    /// The step that the training had reached when the last roll was sent.
    std::int32_t _rolledStep = 0;
};

}  // namespace client
