#pragma once

#include <vector>

#include "client/battle/Dice.h"
#include "client/battle/ShowRollResultRequirements.h"
#include "client/core/DiceEvents.h"
#include "framework/core/Listens.h"

namespace client {

/// The three dice: they tumble from the start of a roll until its answer comes, land on the server's faces,
/// and celebrate three equal ones. Their clips say when each of this is over.
class DicesController : public engine::Component,
                        public framework::Listens<DiceRollEventData, game::model::BattleMove> {
public:
    static void Describe(engine::Descriptor<DicesController>& d);

    void OnEvent(const DiceRollEventData& roll) override;
    void OnEvent(const game::model::BattleMove& move) override;

    /// For the moments of a win at which its result may be told.
    void ShowRollResult1();
    void ShowRollResult2();
    /// For each die that has landed, and again for each that has celebrated.
    virtual void AnimationFinished();

protected:
    void OnEnable() override;
    void OnDisable() override;

    /// True for the last of the dice.
    bool CountAnimation() { return --_animationsToFinish == 0; }
    /// All dice have landed, or have celebrated.
    void GoOn();

private:
    void ResetDices();
    void ReleaseRoll();
    /// Also forgets the roll.
    void Finish();

    std::vector<engine::Ref<Dice>> _dices;
    engine::Ref<framework::PlayAudio> _throwSound;
    engine::Ref<framework::PlayAudio> _bigWinSound;
    engine::Ref<framework::PlayAudio> _normalWinSound;
    engine::Ref<ShowRollResultRequirements> _requirements;

    int _animationsToFinish = 0;
    /// There will be a celebration.
    bool _isWin = false;
    /// It has begun.
    bool _wasWin = false;
    /// What the dice are about to show; null when they lie still or tumble.
    RolledMove _move;
};

}  // namespace client
