#include "client/firstplay/Training3_Steps.h"

#include "client/core/PanelsManager.h"
#include "client/firstplay/InitialTutorial_ServerData.h"
#include "client/training/GuildMasterMessageAnimation.h"
#include "client/training/TrainingPreviewPanel.h"
#include "client/tutorial/TutorialUtils.h"

namespace client {

using namespace StepScript;
using namespace TrainingScript;
using enum AvatarEmotion;

namespace {

/// How long it takes to scroll past all lines of the battle.
constexpr float SCROLL_SECONDS = 7;

/// Returns a function that calls `action` with the preview panel, or does nothing if that panel isn't open.
Action OnPreview(std::function<void(TrainingPreviewPanel& panel)> action) {
    return [action = std::move(action)] {
        if (auto* const panel =
                PanelsManager::GetShowedPanel<TrainingPreviewPanel>(PanelType::TrainingPreview))
            action(*panel);
    };
}

/// Opens the preview and blocks taps on it: each of its lines would open the skirmish, which hasn't been
/// explained yet.
Step WaitForPreBattleOpened() {
    return Make({.blockInput = true, .onStart = [] {
                     CoverAll(0);
                     InitialTutorial_ServerData::CreateTrainingData();
                     InPanel(
                         PanelType::TrainingPreview,
                         [release = Hold()] { TutorialUtils::WaitFrames(1, release); },
                         framework::MakeConfig(TrainingPreviewPanelConfig{THIRD_TRAINING}));
                 }});
}

Step ScrollUp(float duration) {
    return Make({.name = "scroll animation",
                 .blockInput = true,
                 .sendToBI = true,
                 .onStart = OnPreview([duration](auto& panel) { panel.ScrollUp(duration); })});
}

Step ShowGuildMasterMessage(const char* name, const char* tag, AvatarEmotion emotion, Action onStart,
                            Action onFinish = {}) {
    return WaitForDialogueTap({.name = name,
                               .tag = "tutorial_guild_master_message",
                               .sendToBI = true,
                               .onStart =
                                   [=] {
                                       ShowMessageInFront({.tag = tag, .guildMasterEmotion = emotion});
                                       if (onStart) onStart();
                                   },
                               .onFinish = std::move(onFinish)});
}

/// Waits for a tap on the line. Also ends when the training panel is open, as a second finger may have tapped
/// the line before this step began.
Step EnterLine(std::int32_t returnToStep) {
    return Make({.name = "enter line",
                 .tag = "training_line_slot_9",
                 .showHand = true,
                 .blockInput = true,
                 .sendToBI = true,
                 .returnToStep = returnToStep,
                 .onStart = [] { HoldUntil([] { return IsOpen(PanelType::TrainingPanel); }); }});
}

void GreetGuild() {
    CoverAll(0);
    TutorialUtils::WaitSeconds(1, [] { ShowMessage("TUTORIAL_10_1", Normal); });
}

void StartSkirmish() {
    HideMessage();
    if (TrainingPanel* const panel = ShownPanel()) panel->StartSkirmish();
}

Step WaitForBattleFinished() {
    return Make({.name = "wait for battle finished", .sendToBI = true, .onStart = [] {
                     HoldUntil([] { return Trainings::IsBattleFinished(THIRD_TRAINING); });
                 }});
}

/// Waits until the last roll has ended and the panels that it may have opened are closed.
Step WaitForBattleOpened() {
    const auto isOver = [] {
        const TrainingPanel* const panel = ShownPanel();
        return !panel || (!panel->IsRolling() && !PanelsManager::IsCovered(PanelType::TrainingPanel));
    };
    return Make({.onStart = [isOver] { HoldUntil(isOver); }});
}

void SayGoodbye() {
    if (auto* const bubble = GameServices::GetService<GuildMasterMessageAnimation>())
        bubble->Show({.tag = "TUTORIAL_10_3", .showTapToContinue = false});
    if (TrainingPanel* const panel = ShownPanel()) panel->GmHero().SetupEmotion(Happy);
}

}  // namespace

const Steps& Training3_Steps::Get(std::int32_t stepsCount) {
    if (!_steps.empty()) return _steps;
    _steps = {
        // The preview may open before the tap has ended this step, so the battle must exist already.
        HighlightTrainingBattle({.name = "enter training preview",
                                 .tag = "training_slot_-3",
                                 .onStart = InitialTutorial_ServerData::CreateTrainingData},
                                "TUTORIAL_8_4", Happy2),
        WaitForPreBattleOpened(),
        ScrollUp(SCROLL_SECONDS),
        WaitSeconds(SCROLL_SECONDS),
        ShowGuildMasterMessage("dialogue 1", "TUTORIAL_9_1", Scared,
                               OnPreview([](auto& panel) { panel.Bump(2); })),
        ShowGuildMasterMessage("dialogue 2", "TUTORIAL_9_2", Happy2,
                               OnPreview([](auto& panel) { panel.AddCanvasToOutpost(); })),
        ShowGuildMasterMessage("dialogue 3", "TUTORIAL_9_3", Happy2, {},
                               [] {
                                   OnPreview([](auto& panel) { panel.RemoveCanvasToOutpost(); })();
                                   HideMessageInFront();
                               }),
        EnterLine(stepsCount + 8),
        WaitForDialogueTap({.name = "dialogue",
                            .sendToBI = true,
                            .restoreState = 8,
                            .onStart = [] { EnterTraining(THIRD_TRAINING, GreetGuild); },
                            .onFinish = StartSkirmish}),
        WaitForBattleFinished(),
        WaitForBattleOpened(),
        HighlightTutorialTag({.name = "tap home button",
                              .tag = "home_tab_button",
                              .sendToBI = true,
                              .returnToStep = stepsCount + 12,
                              .onStart = SayGoodbye}),
    };
    return _steps;
}

}  // namespace client
