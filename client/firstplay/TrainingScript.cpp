/*
 * Builds the steps of the training tutorial and the helpers they share. Functions such as
 * `RollDices` only fill in a step's fields; the work happens later in `onStart`, which looks up
 * the training panel anew because it can open or close in between. A step that has to last takes a
 * hold, and the callback from `Hold` goes to the animation or timer that ends it. How far the dice
 * may go is kept in the training's `waitsAtStepNo`, which several steps overwrite. `DicePause`
 * works in pairs: `Explain` stops the clock and `End` starts it again.
 */
#include "client/firstplay/TrainingScript.h"

#include "client/battle/CritAttackPanel.h"
#include "client/core/PanelsManager.h"
#include "client/training/GuildMasterMessageAnimation.h"
#include "client/tutorial/TutorialUtils.h"
#include "engine/core/Engine.h"

namespace client::TrainingScript {

using StepScript::Hold;
using StepScript::HoldUntil;
using StepScript::InPanel;
using StepScript::InThisStep;
using StepScript::IsOpen;
using StepScript::Make;

namespace {

/// How long the player can look before the hand points to the next tap.
constexpr float HAND_DELAY = 5;
// The time between the full score appearing and the fighter's strike in `ReachGoal`.
constexpr float BLOW_SECONDS = 1.5f;

void SetTimeScale(float scale) {
    engine::Engine::Current().GetClock().SetTimeScale(scale);
}

void ShowDialogueButton(bool isShown) {
    if (auto* const bubble = GameServices::GetService<GuildMasterMessageAnimation>())
        bubble->ShowDialogueButton(isShown);
}

}  // namespace

TrainingPanel* ShownPanel() {
    return PanelsManager::GetShowedPanel<TrainingPanel>(PanelType::TrainingPanel);
}

void EnterTraining(std::int64_t trainingId, Action action) {
    // The config carries the id so that a panel opened by this call shows the right training.
    InPanel(PanelType::TrainingPanel, std::move(action),
            framework::MakeConfig(TrainingPanelConfig{trainingId}));
}

void AllowRollsUntil(std::int64_t trainingId, std::int32_t stepNo) {
    // Replaces the former limit, even with a lower one. Without a matching training, the call has
    // no effect.
    if (const auto training = Trainings::Find(trainingId)) training->waitsAtStepNo = stepNo;
}

void ShowMessage(const char* tag, AvatarEmotion emotion, bool isNew) {
    auto* const bubble = GameServices::GetService<GuildMasterMessageAnimation>();
    if (!bubble) return;
    GuildMasterMessageConfig config;
    config.tag = tag;
    config.animate = isNew;
    // Every message starts with its button visible. A step that mustn't be tapped away yet has to
    // hide it after this call, as `DicePause::Explain` does.
    config.showDialogueButton = true;
    config.guildMasterEmotion = emotion;
    bubble->Show(config);
}

void HideMessage() {
    if (auto* const bubble = GameServices::GetService<GuildMasterMessageAnimation>()) bubble->Disable();
}

Step WithPanel(Fields fields, std::function<void(TrainingPanel& panel)> onStart) {
    // Overwrites an `onStart` that the caller has set in `fields`, so that work belongs in the
    // parameter. Without a panel, `start` doesn't run and takes no hold, which is why the step
    // ends at once.
    fields.onStart = [start = std::move(onStart)] {
        if (TrainingPanel* const panel = ShownPanel()) start(*panel);
    };
    return Make(std::move(fields));
}

Step HighlightTrainingBattle(Fields fields, const char* invitation, AvatarEmotion emotion) {
    // Captures only the pointer, not the text, so `invitation` must outlive the step. A string
    // literal does.
    const auto invite = [invitation, emotion] {
        StepScript::CoverPanels(0.5f);
        HomeMessageConfig dialogue = StepScript::Dialogue(invitation);
        dialogue.guildMasterEmotion = emotion;
        dialogue.showDialogueButton = false;
        StepScript::ShowDialogue(std::move(dialogue));
    };
    fields.sendToBI = true;
    // The caller's own `onStart` is moved into the new one before the assignment replaces it. It
    // runs first and may be empty; the invitation follows once the main panel is there.
    fields.onStart = [prepare = std::move(fields.onStart), invite] {
        if (prepare) prepare();
        InPanel(PanelType::Main, invite);
    };
    return StepScript::HighlightTutorialTag(std::move(fields));
}

Step RollDices(float handDelay) {
    return WithPanel({.name = "tap play button",
                      .tag = "training_play_button",
                      .showHand = true,
                      .showMarkerDelay = handDelay,
                      .sendToBI = true},
                     [](TrainingPanel& panel) {
                         // Allows exactly one more roll: if the play button stands at step 4, the
                         // dice wait again at step 5.
                         Hold();
                         if (const auto& training = panel.Training())
                             training->waitsAtStepNo = training->playButtonStepNo + 1;
                     });
}

Step BumpPlayButton() {
    return WithPanel({.name = "bump play button", .blockInput = true, .sendToBI = true},
                     [](TrainingPanel& panel) { panel.BumpPlayButton(2, Hold()); });
}

// Belongs after `DicePause::Explain`, which hides the dialogue button. Finishing this step shows
// it again; without that, the player would have no button to continue with.
Step BumpDices() {
    return WithPanel({.name = "bump dices",
                      .blockInput = true,
                      .sendToBI = true,
                      .onFinish = [] { ShowDialogueButton(true); }},
                     [](TrainingPanel& panel) { panel.BumpDices(3, Hold()); });
}

Step WaitForDialogueTap(Fields fields) {
    // An empty tag selects the usual dialogue button. The tag is dereferenced, so it must not be
    // null.
    if (!*fields.tag) fields.tag = "training_next_dialogue";
    // Overrides any delay that the caller has set.
    fields.showMarkerDelay = HAND_DELAY;
    return StepScript::HighlightTutorialTag(std::move(fields));
}

Step WaitSeconds(float seconds) {
    return Make({.blockInput = true, .onStart = [seconds] { TutorialUtils::WaitSeconds(seconds, Hold()); }});
}

Step WaitFrames(int frames) {
    return Make({.blockInput = true, .onStart = [frames] { TutorialUtils::WaitFrames(frames, Hold()); }});
}

Step WaitForOpened(Fields fields, PanelType type) {
    // Replaces the caller's `onStart`, while the other fields stay as given.
    fields.onStart = [type] { HoldUntil([type] { return IsOpen(type); }); };
    return Make(std::move(fields));
}

Step WaitForClosed(PanelType type) {
    // Wait until the panel has disappeared completely. The next message's button is brought to the front,
    // even in front of a closing popup.
    return Make({.onStart = [type] {
        HoldUntil([type] { return !PanelsManager::GetShowedPanel<GamePanel>(type); });
    }});
}

Step StrikeCritically(bool showHand) {
    // A panel that isn't there counts as not striking, so the step also waits through the time
    // before it opens.
    const auto isStriking = [] {
        const auto* const panel = PanelsManager::GetShowedPanel<CritAttackPanel>(PanelType::CritAttack);
        return panel && panel->IsPerformingAttack();
    };
    return Make({.name = "tap on crit point",
                 .tag = "crit_attack_top",
                 .showHand = showHand,
                 .sendToBI = true,
                 .onStart = [isStriking] { HoldUntil(isStriking); }});
}

void ReachGoal(std::int64_t trainingId, Action onReached) {
    const auto isCounted = [] {
        const TrainingPanel* const panel = ShownPanel();
        return panel && panel->ShowsWholeScore();
    };
    const auto strike = [trainingId] {
        // Don't wait for a training panel if the goal is reached: the next one may belong to another
        // training.
        if (Trainings::AchievedGoal(trainingId, false)) return;
        // `ShownPanel` serves as the condition: a null pointer means keep waiting. The callback
        // uses the panel without a check, so it relies on that condition.
        TutorialUtils::WaitUntil(ShownPanel, [] { ShownPanel()->AttackForRestOfGoal(); });
    };
    // Let the player see the attack of the last roll first.
    TutorialUtils::WaitUntil(isCounted, [strike] { TutorialUtils::WaitSeconds(BLOW_SECONDS, strike); });
    // Runs beside the wait above, not after it. So `onReached` is called both when the rolls alone
    // reach the goal and when the strike has to add points.
    TutorialUtils::WaitUntil([trainingId] { return Trainings::AchievedGoal(trainingId, true); },
                             std::move(onReached));
}

Step WaitForStep(std::int64_t trainingId, std::int32_t stepNo, Action action) {
    return Make({.onStart =
                     [=] {
                         // Raise the limit before waiting, or an earlier, lower one could hold the
                         // dice short of `stepNo`. With 6, the dice may run up to step 6, and the
                         // step ends at 6 or later, so a player who is already further on isn't
                         // stuck.
                         AllowRollsUntil(trainingId, stepNo);
                         HoldUntil([=] { return Trainings::StepNo(trainingId) >= stepNo; });
                     },
                 .onFinish = std::move(action)});
}

// The closures and `End` share the flag through a pointer, so they see the same value even if this
// object is copied or gone. It is cleared when the step starts, because the initial true, or the
// one from an earlier `End`, would let the dice roll on without a pause.
Step DicePause::Explain(const char* name, const char* tag, AvatarEmotion emotion) {
    return WithPanel({.name = name, .blockInput = true, .sendToBI = true}, [isOver = _isOver, tag,
                                                                            emotion](TrainingPanel& panel) {
        *isOver = false;
        // The hold is taken now, while the dice are still rolling, and released only inside
        // `explain`. That keeps the step open until they have landed.
        const auto explain = [release = Hold(), tag, emotion] {
            ShowMessage(tag, emotion);
            // The player can't continue before `BumpDices` has pointed out the dice.
            ShowDialogueButton(false);
            // Looks the panel up again, because `explain` runs later than `onStart` and the panel
            // may have closed since.
            if (TrainingPanel* const shown = ShownPanel()) shown->ChangeDarkVisible(true);
            StepScript::CoverAll(0.55f);
            // Stops the clock before the release, so the next step already begins in a paused
            // game. In this class only `End` starts it again.
            SetTimeScale(0);
            release();
        };
        // The dice also continue when the tutorial has stopped, as nothing else would let them.
        const auto mayContinue = [isOver] { return *isOver || !GameServices::IsAnyTutorialActive(); };
        panel.Dices().SetupPauseAction(StepScript::InThisStep(explain), mayContinue);
    });
}

// Undoes what `explain` has set up. The clock and the flag don't depend on the panel, so the game
// continues even if it has closed. The scale becomes 1, whatever it was before the pause.
void DicePause::End() const {
    SetTimeScale(1);
    *_isOver = true;
    HideMessage();
    StepScript::CoverAll(0);
    if (TrainingPanel* const panel = ShownPanel()) panel->ChangeDarkVisible(false);
}

}  // namespace client::TrainingScript
