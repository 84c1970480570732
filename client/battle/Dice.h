#pragma once

#include <random>

#include "engine/data/Event.h"
#include "engine/motion/animator/Animator.h"
#include "framework/services/audio/PlayAudio.h"
#include "game/model/BattleMove.h"

namespace client {

/// A die that tumbles, lands and celebrates. Its animation clips call some of the methods.
class Dice final : public engine::Component {
public:
    static void Describe(engine::Descriptor<Dice>& d);

    /// Returns the value that stands for a face in the animator's parameter `face`.
    static int SlotToInt(game::model::RollSlotType face);

    void StartRoll(int diceNo);
    /// Makes the die land on `result`, once it has finished tumbling.
    void FinishRoll(game::model::RollSlotType result, bool almostWin);
    void ShowWinAnimation(bool isWin);
    /// Puts the die to rest on its latest face, without rolling.
    void ResetState();
    /// Sets the face for `ResetState`, for a result that arrived while the die was inactive.
    void SetFace(game::model::RollSlotType face) { _face = face; }

    /// Called by the clips when the die lands: its face can't be seen in the air, so it only changes now.
    void ShowFace();
    /// Called by the clips when the die has landed, and again when it has celebrated.
    void RollAnimationFinished() { _rollAnimationFinishedEvent.Raise(); }
    void ShowReward1() { _showReward1Event.Raise(); }
    void ShowReward2() { _showReward2Event.Raise(); }
    void PlaySlowAnimationSound() { _slowAnimationSound->Play(); }
    void PlayFastAnimationSound() { _fastAnimationSound->Play(); }

private:
    void ResetTriggers();

    engine::Ref<engine::Animator> _animator;
    engine::Ref<framework::PlayAudio> _slowAnimationSound;
    engine::Ref<framework::PlayAudio> _fastAnimationSound;
    engine::Event<> _rollAnimationFinishedEvent;
    engine::Event<> _showReward1Event;
    engine::Event<> _showReward2Event;

    /// The latest result, or the template's face before the first roll. Kept here because the animator loses
    /// its parameters while the die is inactive.
    game::model::RollSlotType _face = game::model::RollSlotType::Attack;
    std::minstd_rand _random{std::random_device{}()};
};

}  // namespace client
