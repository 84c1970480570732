#pragma once

#include <vector>

#include "client/battle/Dice.h"
#include "client/battle/ShowRollResultRequirements.h"
#include "client/core/DiceEvents.h"
#include "framework/core/Listens.h"

namespace client {

/// The three dice. They tumble from the start of a roll until its result arrives, land on the faces that the
/// server chose, and celebrate if all three are the same. Their animation clips report when they have landed
/// and celebrated.
class DicesController : public engine::Component,
                        public framework::Listens<DiceRollEventData, game::model::BattleMove> {
public:
    static void Describe(engine::Descriptor<DicesController>& d);

    void OnEvent(const DiceRollEventData& roll) override;
    void OnEvent(const game::model::BattleMove& move) override;

    /// Called at the first and the second moment of the dice's celebration. Each function announces the
    /// result if `ShowRollResultRequirements` lists it for this moment.
    void ShowRollResult1();
    void ShowRollResult2();
    /// Called for each die that has landed, and again for each that has celebrated.
    virtual void AnimationFinished();

protected:
    void OnEnable() override;
    void OnDisable() override;

    /// Counts a die whose animation has finished. Returns whether it was the last one.
    bool CountDownAnimations() { return --_animationsToFinish == 0; }
    /// Called when all dice have landed, and again when they have celebrated. Starts the celebration of three
    /// equal dice, and otherwise ends the roll.
    void CelebrateOrFinish();

private:
    void ResetDices();
    void ReleaseRoll();
    /// Announces that the dice have finished, and forgets the roll.
    void Finish();

    std::vector<engine::Ref<Dice>> _dices;
    engine::Ref<framework::PlayAudio> _throwSound;
    engine::Ref<framework::PlayAudio> _bigWinSound;
    engine::Ref<framework::PlayAudio> _normalWinSound;
    engine::Ref<ShowRollResultRequirements> _requirements;

    int _animationsToFinish = 0;
    /// Whether the dice will celebrate when they have landed.
    bool _isWin = false;
    /// Whether the celebration of the latest roll has begun.
    bool _wasWin = false;
    /// The result that the dice are showing. Null until it has arrived, and again when the dice have
    /// finished.
    RolledMove _move;
};

}  // namespace client
