#pragma once

#include "client/battle/PlayButton.h"
#include "client/battle/Trainings.h"

namespace client {

/// Rolls in a training, where the server tells the dice by the step that the player has come to.
class TrainingPlayButton final : public PlayButton {
public:
    static void Describe(engine::Descriptor<TrainingPlayButton>& d);

    /// The next roll takes the place of this step, unless the screen is left before.
    void ForceCritAttack(std::int32_t stepNo) { _forcedStep = stepNo; }
    /// Null when the button isn't set up for a training.
    Trainings::Training Data() const { return Trainings::Find(BattleId().value_or(0)); }
    /// What the player's last roll adds to the score; 0 for one that brings something else.
    static std::int64_t RolledScore(const game::model::BattleMove& move);

protected:
    void OnDisable() override;
    bool CanPlay() override;
    bool Run() override;
    void OnRollMissed() override;
    bool BringsLevelUp(const RollResultEventData& result) const override;
    float LevelUpDelay() const override { return 1.5f; }

private:
    void OnSuccess(const Trainings::Training& training);

    engine::Event<> _onRollSuccessEvent;
    std::optional<std::int32_t> _forcedStep;
    /// The one in which the last roll was sent.
    std::int32_t _rolledStep = 0;
    /// The one whose roll the server has agreed to last.
    Trainings::Training _answered;
};

}  // namespace client
