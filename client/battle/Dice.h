#pragma once

#include <random>

#include "engine/data/Event.h"
#include "engine/motion/animator/Animator.h"
#include "framework/services/audio/PlayAudio.h"
#include "game/model/BattleMove.h"

namespace client {

/// One die. Its animator tumbles, lands and celebrates, and the clips say here when something has come to its
/// moment.
class Dice final : public engine::Component {
public:
    static void Describe(engine::Descriptor<Dice>& d);

    /// The number that the animator knows a face by.
    static int SlotToInt(game::model::RollSlotType face);

    void StartRoll(int diceNo);
    /// The die still falls first.
    void FinishRoll(game::model::RollSlotType result, bool almostWin);
    void ShowWinAnimation(bool isWin);
    /// Lies still on the face that it came to last.
    void ResetState();
    /// For `ResetState`, where it hasn't been thrown itself.
    void SetFace(game::model::RollSlotType face) { _face = face; }

    /// For the clips: in the air nobody sees the face, so a die takes the new one as it lands.
    void ShowFace();
    /// Once at the end of each landing and of each celebration.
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

    /// What it came to last, which the animator forgets while it is away.
    game::model::RollSlotType _face = game::model::RollSlotType::Attack;
    std::minstd_rand _random{std::random_device{}()};
};

}  // namespace client
