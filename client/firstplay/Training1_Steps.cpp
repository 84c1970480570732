/*
 * Scripts the first training as a fixed list of steps that alternates between the guild master's
 * messages, rolls of the dice and waits for panels or for the progress of the fight. `Get` builds
 * the list once, and the helpers above it create the steps that only this training needs. Steps
 * that last longer than their `onStart` keep a release from `Hold` and pass it to the animation or
 * wait that ends them. `_pause` links an explanation to the later step that continues the game. At
 * the end, the goal is reached, the sword flies off and a last message stores the point of return.
 */
#include "client/firstplay/Training1_Steps.h"

#include "client/battle/CritAttackPanel.h"
#include "client/core/PanelsManager.h"
#include "client/hud/ItemAnimator.h"
#include "client/training/GuildMasterMessageAnimation.h"
#include "client/tutorial/TutorialUtils.h"
#include "engine/render/View.h"

namespace client {

using namespace StepScript;
using namespace TrainingScript;
using enum AvatarEmotion;

namespace {

/// How long the player sees that the goal has been reached before its reward flies off.
constexpr float TICK_SECONDS = 0.7f;

// Changes only the face beside the speech bubble and leaves the text as it is, so it also works
// between two messages.
void ChangeEmotion(AvatarEmotion emotion) {
    if (auto* const bubble = GameServices::GetService<GuildMasterMessageAnimation>())
        bubble->ChangeEmotion(emotion);
}

Step ChangeSpeakersEmotion(AvatarEmotion emotion) {
    return Make({.onStart = [emotion] { ChangeEmotion(emotion); }});
}

Step ShowGuildMasterDialogue1() {
    return WaitForDialogueTap({.name = "training dialogue 1", .sendToBI = true, .onStart = [] {
                                   // The message is shown from the callback of `EnterTraining`,
                                   // not directly, because it belongs on the training's screen.
                                   // `CoverAll(0)` comes first: it blocks taps without darkening
                                   // anything.
                                   EnterTraining(FIRST_TRAINING, [] {
                                       CoverAll(0);
                                       ShowMessage("TUTORIAL_4_1", Normal, true);
                                   });
                               }});
}

// By default, the message disappears after the tap. Pass `{}` as `onFinish` if another message
// follows directly: it then takes the place of the old one without a gap. `tag` is kept as a plain
// pointer until the step starts, so it has to be a string literal or live as long as the step.
Step ShowGuildMasterDialogue(const char* name, const char* tag, AvatarEmotion emotion,
                             Action onFinish = HideMessage) {
    return WaitForDialogueTap({.name = name,
                               .sendToBI = true,
                               .onStart = [tag, emotion] { ShowMessage(tag, emotion); },
                               .onFinish = std::move(onFinish)});
}

/// The guild master continues when the player has seen the attack.
Step ShowGuildMasterDialogue4() {
    return WaitForDialogueTap(
        {.name = "dialogue 4 after attack animation", .sendToBI = true, .onStart = [] {
             // The test is `>= 2`, not `== 2`, so the message still comes if the fight is already
             // further on. The additional 1.5 seconds leave the attack visible before the bubble
             // appears.
             TutorialUtils::WaitUntil(
                 [] { return Trainings::StepNo(FIRST_TRAINING) >= 2; },
                 [] { TutorialUtils::WaitSeconds(1.5f, [] { ShowMessage("TUTORIAL_4_4", Normal); }); });
         }});
}

// Replaces the default `HideMessage` as `onFinish`, so it has to hide the message itself. The goal
// that it activates stays active until `AnimateItemFromTraining` turns it off.
void PromiseReward() {
    ChangeEmotion(Normal);
    if (TrainingPanel* const panel = ShownPanel()) panel->ChangeGoalActive(true);
    HideMessage();
}

/// Waits until the player has read the explanation of the dice, then continues the game.
Step HighlightDialogueButton(const DicePause& pause) {
    return WaitForDialogueTap(
        {.name = "highlight dialogue button", .sendToBI = true, .onFinish = [pause] { pause.End(); }});
}

// Doesn't call `Hold`, so this step doesn't keep the tutorial waiting for the panel. The callback
// isn't bound to the step either: it still prepares the panel if that opens during a later step.
Step WaitForCritOpened() {
    return Make({.onStart = [] {
        TutorialUtils::WaitForPanelOpened(PanelType::CritAttack, [] {
            if (auto* const panel = PanelsManager::GetShowedPanel<CritAttackPanel>(PanelType::CritAttack))
                panel->SetIsTutorialBool();
        });
    }});
}

/// Waits for the critical attack that the current roll opens, until its panel is closed.
Step WaitForCritClosed2() {
    return Make({.onStart = [] { TutorialUtils::WaitForPanelClosed(PanelType::CritAttack, Hold()); },
                 .onFinish = Uncover});
}

// `Hold` is evaluated when the callback is created, before `ReachGoal` is called. The tutorial
// thus waits from the start of the step until `TICK_SECONDS` after the goal has been reached.
Step WaitForScoreAnimation() {
    return Make({.blockInput = true, .onStart = [] {
                     ReachGoal(FIRST_TRAINING,
                               [release = Hold()] { TutorialUtils::WaitSeconds(TICK_SECONDS, release); });
                 }});
}

Step AnimateItemFromTraining() {
    return Make({.blockInput = true, .onStart = [] {
                     TrainingPanel* const panel = ShownPanel();
                     auto* const animator = GameServices::GetService<HeroItemAnimator>();
                     // Returns before `Hold` is called, so a closed panel or an absent animator
                     // can't leave the tutorial waiting for an animation that never starts. The
                     // sword isn't marked as new in that case.
                     if (!panel || !animator) return;
                     panel->ChangeGoalActive(false);
                     // The reward has a position in the scene, but the animation starts from a
                     // point on the screen.
                     const engine::Vec2 start = engine::View::Main().ToScreen(panel->GoalRewardPosition());
                     animator->Animate(start, TRAINING_SWORD, [release = Hold()] {
                         // The sword is marked before the release, so the mark is already set when
                         // the next step starts.
                         MarkAsNew(TRAINING_SWORD);
                         release();
                     });
                 }});
}

}  // namespace

// Later calls return the same steps and ignore `stepsCount`. The steps have to stay the same
// objects, because `InThisStep` recognizes a step by its identity. The list has 48 steps, with
// offsets 0 to 47: `stepsCount + 48` is the first step after it, and the last message returns
// players to `stepsCount + 49`. Whoever adds or removes a step here has to adjust that 49.
const Steps& Training1_Steps::Get(std::int32_t stepsCount) {
    if (!_steps.empty()) return _steps;
    _steps = {
        HighlightTrainingBattle({.name = "enter training",
                                 .tag = "training_slot_-1",
                                 .restoreState = 4,
                                 .returnToStep = stepsCount},
                                "TUTORIAL_3_2", Normal),
        ShowGuildMasterDialogue1(),
        ShowGuildMasterDialogue("training dialogue 2", "TUTORIAL_4_2", Normal),
        BumpPlayButton(),
        RollDices(0),
        _pause.Explain("wait for attack and show dialogue 3", "TUTORIAL_4_3", Surprised),
        BumpDices(),
        HighlightDialogueButton(_pause),
        ShowGuildMasterDialogue4(),
        ShowGuildMasterDialogue("dialogue 5", "TUTORIAL_4_5", Happy, PromiseReward),
        BumpPlayButton(),
        RollDices(0),
        RollDices(6),
        RollDices(6),
        WaitForStep(FIRST_TRAINING, 5, [] { ChangeEmotion(Happy); }),
        RollDices(3),
        ChangeSpeakersEmotion(Normal),
        RollDices(6),

        _pause.Explain("wait for crit and show dialogue", "TUTORIAL_4_6", Surprised),
        BumpDices(),
        HighlightDialogueButton(_pause),
        ChangeSpeakersEmotion(Normal),
        WaitForCritOpened(),
        WaitSeconds(2),
        StrikeCritically(true),
        WaitForClosed(PanelType::CritAttack),
        ShowGuildMasterDialogue("dialogue after crit", "TUTORIAL_4_7", Happy2, {}),
        ShowGuildMasterDialogue("dialogue 2 after crit", "TUTORIAL_4_8", Normal),
        ChangeSpeakersEmotion(Normal),
        BumpPlayButton(),
        RollDices(3),
        WaitForStep(FIRST_TRAINING, 9, [] { ChangeEmotion(Happy); }),
        RollDices(3),
        ChangeSpeakersEmotion(Normal),

        _pause.Explain("wait for xp and show dialogue", "TUTORIAL_4_9", Happy),
        BumpDices(),
        HighlightDialogueButton(_pause),
        WaitForOpened({.blockInput = true}, PanelType::LevelUp),
        WaitForClosed(PanelType::LevelUp),
        ShowGuildMasterDialogue("dialogue after level up", "TUTORIAL_4_10", Happy, {}),
        ShowGuildMasterDialogue("dialogue 2 after level up", "TUTORIAL_4_11", Happy),
        ChangeSpeakersEmotion(Normal),
        BumpPlayButton(),
        RollDices(3),
        WaitForCritClosed2(),
        WaitForScoreAnimation(),
        AnimateItemFromTraining(),
        WaitForDialogueTap(
            {.name = "score reached",
             .sendToBI = true,
             .restoreState = 6,
             // After an interruption, the player continues after the next step, which needn't be repeated.
             .returnToStep = stepsCount + 49,
             .onStart = [] { ShowMessage("TUTORIAL_4_12", Happy); },
             .onFinish = HideMessage}),
    };
    return _steps;
}

}  // namespace client
