#pragma once

#include "client/firstplay/StepScript.h"
#include "client/heroes/AvatarEmotion.h"
#include "client/training/TrainingPanel.h"

/// Building blocks that the steps of all trainings share.
namespace client::TrainingScript {

using StepScript::Action;
using StepScript::Fields;
using StepScript::Step;

/// Returns null if the training panel isn't on screen.
TrainingPanel* ShownPanel();
/// Calls `action` as soon as the training panel is open. Opens it for players who return to the middle of the
/// tutorial.
void EnterTraining(std::int64_t trainingId, Action action);
/// Lets the player roll the dice until the training reaches this step. The dice wait there, so that the
/// player can't get ahead of the tutorial.
void AllowRollsUntil(std::int64_t trainingId, std::int32_t stepNo);

/// Shows a message from the guild master on the training screen. If `isNew` is true, the guild master runs in
/// first.
void ShowMessage(const char* tag, AvatarEmotion emotion, bool isNew = false);
void HideMessage();

/// For steps that need the training panel. If it isn't on screen, the step ends at once.
Step WithPanel(Fields fields, std::function<void(TrainingPanel& panel)> onStart);
/// On the home screen, the guild master invites the player to a training. Waits for a tap on that training.
Step HighlightTrainingBattle(Fields fields, const char* invitation, AvatarEmotion emotion);
/// Allows one roll of the dice and waits until the server has accepted it. The hand appears after `handDelay`
/// seconds.
Step RollDices(float handDelay);
Step BumpPlayButton();
Step BumpDices();
/// Waits for the tap that continues the guild master's explanation. Doesn't show a message itself.
Step WaitForDialogueTap(Fields fields);
Step WaitSeconds(float seconds);
Step WaitFrames(int frames);
Step WaitForOpened(Fields fields, PanelType type);
/// The panel must already be open. Otherwise the step ends without waiting.
Step WaitForClosed(PanelType type);
/// Waits for the player's critical attack. The hand may point at the highest spot, but any other will do.
Step StrikeCritically(bool showHand);
/// For use after the last roll: calls `onReached` when the screen shows the goal as reached. The server
/// decides how many points the rolls bring, so a fighter adds those that are missing.
void ReachGoal(std::int64_t trainingId, Action onReached);
/// Lets the player roll until the training reaches this step, then calls `action`.
Step WaitForStep(std::int64_t trainingId, std::int32_t stepNo, Action action = {});

/// Pauses the game when the dice have landed, so that the guild master can explain them.
class DicePause {
public:
    /// Waits until the dice of the current roll have landed, then pauses the game and explains them.
    Step Explain(const char* name, const char* tag, AvatarEmotion emotion);
    /// Continues the game. The result of the dice then takes effect.
    void End() const;

private:
    std::shared_ptr<bool> _isOver = std::make_shared<bool>(true);
};

}  // namespace client::TrainingScript
