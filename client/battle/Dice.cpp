/*
 * Turns the commands for one die into animator parameters and triggers. `StartRoll` makes it
 * tumble, `FinishRoll` stores the result and lets it land, and the clip then calls `ShowFace` to
 * put the stored face on the die. `_face` outlives the animator's own parameters, so `ResetState`
 * can restore the die from it.
 */
#include "client/battle/Dice.h"

#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace client {

using game::model::RollSlotType;

namespace {

constexpr engine::NameHash DICE_ID("diceID");
constexpr engine::NameHash START("start");
constexpr engine::NameHash ROTATION("rotation");
constexpr engine::NameHash IS_ALMOST_WIN("isAlmostWin");
constexpr engine::NameHash FACE("face");
constexpr engine::NameHash ROLL("roll");
constexpr engine::NameHash IS_WIN("isWin");
constexpr engine::NameHash SHOW_WIN("showWin");
constexpr engine::NameHash INIT("init");

// Inclusive, so a die lands in one of 5 rotations, 0 to 4.
constexpr int LAST_ROTATION = 4;

}  // namespace

void Dice::Describe(engine::Descriptor<Dice>& d) {
    d.RequiredFields<&Dice::_animator, &Dice::_slowAnimationSound, &Dice::_fastAnimationSound>();
    d.Fields<&Dice::_rollAnimationFinishedEvent, &Dice::_showReward1Event, &Dice::_showReward2Event,
             &Dice::_face>();
    d.Methods<&Dice::ShowFace, &Dice::RollAnimationFinished, &Dice::ShowReward1, &Dice::ShowReward2,
              &Dice::PlaySlowAnimationSound, &Dice::PlayFastAnimationSound>();
}

int Dice::SlotToInt(RollSlotType face) {
    switch (face) {
        case RollSlotType::Energy:
            return 0;
        case RollSlotType::Xp:
            return 1;
        case RollSlotType::BigXp:
            return 2;
        case RollSlotType::Attack:
            return 3;
        case RollSlotType::Gift:
            return 4;
        case RollSlotType::Crit:
            return 5;
        case RollSlotType::Shield:
            return 6;
        default:
            // Faces without a value of their own, such as `None`, are logged and shown like
            // `Energy`.
            if (auto* const log = framework::Services::Log())
                log->Warning(
                    framework::SafeFormat("unknown slot to animation key {0}", static_cast<int>(face)));
            return 0;
    }
}

void Dice::StartRoll(int diceNo) {
    ResetTriggers();
    _animator->SetInt(DICE_ID, diceNo);
    _animator->SetTrigger(START);
}

void Dice::FinishRoll(RollSlotType result, bool almostWin) {
    // Only stored here. The animator gets the face in `ShowFace`, when the die lands.
    _face = result;
    // A celebration requested for the previous roll must not carry over into this landing.
    _animator->ResetTrigger(SHOW_WIN);
    _animator->SetBool(IS_ALMOST_WIN, almostWin);
    _animator->SetTrigger(ROLL);
}

void Dice::ShowWinAnimation(bool isWin) {
    _animator->SetBool(IS_WIN, isWin);
    _animator->SetTrigger(SHOW_WIN);
}

void Dice::ShowFace() {
    _animator->SetInt(ROTATION, std::uniform_int_distribution(0, LAST_ROTATION)(_random));
    _animator->SetInt(FACE, SlotToInt(_face));
}

void Dice::ResetState() {
    ResetTriggers();
    // Sets the face directly, because no landing clip will call `ShowFace` for a die that doesn't
    // roll.
    _animator->SetInt(FACE, SlotToInt(_face));
    _animator->SetTrigger(INIT);
}

void Dice::ResetTriggers() {
    // Clears the triggers of every phase, so that a request left from an interrupted roll can't
    // compete with the one that the caller sets next.
    for (const engine::NameHash trigger : {ROLL, START, SHOW_WIN, INIT}) _animator->ResetTrigger(trigger);
}

}  // namespace client
