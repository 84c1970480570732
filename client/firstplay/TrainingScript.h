#pragma once

#include "client/firstplay/StepScript.h"
#include "client/heroes/AvatarEmotion.h"
#include "client/training/TrainingPanel.h"

/// What the steps of all trainings have in common.
namespace client::TrainingScript {

using StepScript::Action;
using StepScript::Fields;
using StepScript::Step;

/// Null while it isn't on screen.
TrainingPanel* ShownPanel();
/// Calls as soon as it is there, and opens it for players who come back to the middle of a script.
void EnterTraining(std::int64_t trainingId, Action action);
/// The dice can't run ahead of the script: they roll until the training has come to this step, and wait
/// there.
void AllowRollsUntil(std::int64_t trainingId, std::int32_t stepNo);

/// The guild master speaks on the training screen.
void Say(const char* tag, AvatarEmotion emotion, bool isNew = false);
void FallSilent();

/// For what only the training screen can do; without it there is nothing to wait for.
Step WithPanel(Fields fields, std::function<void(TrainingPanel& panel)> onStart);
/// The guild master leads from the home screen into a training.
Step HighlightTrainingBattle(Fields fields, const char* invitation, AvatarEmotion emotion);
/// Allows one roll of the dice, and waits for it. The hand leaves the player some time first.
Step RollDices(float handDelay);
Step BumpPlayButton();
Step BumpDices();
/// Waits for a tap on what continues the talk; says nothing by itself.
Step Listen(Fields fields);
Step WaitSeconds(float seconds);
Step WaitFrames(int frames);
Step WaitForOpened(Fields fields, PanelType type);
/// For a panel that is open.
Step WaitForClosed(PanelType type);
/// Lets the player strike. The tutorial means the best spot, but any will do.
Step StrikeCritically(bool showHand);
/// After the last roll: calls when the screen shows the goal as reached. How much the rolls bring is up to
/// the server, so somebody strikes for what is missing.
void ReachGoal(std::int64_t trainingId, Action onReached);
/// Lets the player roll until the training comes to this step, and does something then.
Step WaitForStep(std::int64_t trainingId, std::int32_t stepNo, Action action = {});

/// Stops the game when the dice have landed, so that the guild master can explain them.
class DicePause {
public:
    /// Waits for the dice of the roll that has just begun, and ends with the explanation.
    Step Explain(const char* name, const char* tag, AvatarEmotion emotion);
    /// Lets the game go on, and the dice bring what they show.
    void GoOn() const;

private:
    std::shared_ptr<bool> _isOver = std::make_shared<bool>(true);
};

}  // namespace client::TrainingScript
