/*
 * Builds tutorial steps and lets their callbacks decide when the tutorial moves on. `Make` turns a
 * set of fields into a step, and `HighlightTutorialTag` adds a wait for a tap. `Hold` sets the
 * manager's wait flag and returns a release, which `InThisStep` ties to the step that was current
 * at that moment, so a late release can't push a newer step forward. The message and inventory
 * functions do nothing if their service isn't there.
 */
#include "client/firstplay/StepScript.h"

#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/home/HomeMessages.h"
#include "client/tutorial/TutorialManager.h"
#include "client/tutorial/TutorialStep.h"
#include "client/tutorial/TutorialUtils.h"
#include "game/actions/Gameplay.h"
#include "game/rules/PlayerInventory.h"

namespace client::StepScript {

using game::model::CoverEnabledEventData;
using game::model::CoverType;
using game::model::RaiseEvent;

namespace {

// The one key for the guild master's dialogue on the home screen. `ShowDialogue` and
// `RemoveDialogue` must use the same key, or a message could no longer be removed.
constexpr const char* DIALOGUE = "tutorial_dialogue";

constexpr engine::Color Dark(float alpha) {
    return {0, 0, 0, alpha};
}

}  // namespace

Step Make(Fields fields) {
    const auto step = std::make_shared<TutorialStep>();
    step->name = fields.name;
    step->tag = fields.tag;
    step->showMarker = fields.showMarker;
    step->showHand = fields.showHand;
    step->showMarkerDelay = fields.showMarkerDelay;
    step->blockInput = fields.blockInput;
    step->sendToBI = fields.sendToBI;
    step->restoreState = fields.restoreState;
    step->returnToStep = fields.returnToStep;
    // An empty string leaves the value that `TutorialStep` starts with.
    if (*fields.saveOnEndpoint) step->saveOnEndpoint = fields.saveOnEndpoint;
    step->onStart = std::move(fields.onStart);
    step->onFinish = std::move(fields.onFinish);
    return step;
}

Step HighlightTutorialTag(Fields fields) {
    fields.showHand = fields.blockInput = true;
    // The caller's `onStart` is moved into the lambda before the field is overwritten. `Hold` runs
    // first, so that a release which `prepare` obtains and calls isn't undone by a later wait.
    fields.onStart = [prepare = std::move(fields.onStart)] {
        Hold();
        if (prepare) prepare();
    };
    return Make(std::move(fields));
}

Action Hold() {
    auto* const tutorials = GameServices::TutorialManager();
    if (tutorials) tutorials->SetShouldWait(true);
    // The manager needs no null check here: `InThisStep` runs this only if it finds the same step
    // again, and it finds steps through the manager.
    return InThisStep([] { GameServices::TutorialManager()->SetShouldWait(false); });
}

Action InThisStep(Action action) {
    const auto currentStep = []() -> Step {
        const auto* const tutorials = GameServices::TutorialManager();
        const auto* const tutorial = tutorials ? tutorials->CurrentTutorial() : nullptr;
        return tutorial ? tutorial->GetStep(tutorials->CurrentStepIndex()) : nullptr;
    };
    // Don't compare plain pointers: after a restart there are new steps, perhaps at the same addresses.
    return [currentStep, step = Step::weak_type(currentStep()), action = std::move(action)] {
        // Without the check for `expired`, an action made outside a tutorial would run outside
        // one, too, as both pointers would be null and therefore equal.
        if (!step.expired() && currentStep() == step.lock()) action();
    };
}

void HoldUntil(std::function<bool()> condition) {
    // `Hold` is evaluated as an argument, so the tutorial is already waiting when `WaitUntil`
    // starts.
    TutorialUtils::WaitUntil(std::move(condition), Hold());
}

bool IsOpen(PanelType type) {
    const auto* const panels = GameServices::GetService<PanelsManager>();
    return panels && panels->IsOpen(type);
}

// The wait is registered before the panel is requested, so that a quick opening isn't missed. If
// the panel is already open, `config` is ignored.
void InPanel(PanelType type, Action action, std::shared_ptr<const framework::PanelConfig> config) {
    if (IsOpen(type)) return action();
    TutorialUtils::WaitForPanelOpened(type, std::move(action));
    // If this panel is already loading, the second request has no effect.
    PanelsManager::ShowWhenReady(type, std::move(config));
}

void CoverPanels(float alpha) {
    RaiseEvent<CoverEnabledEventData>(CoverType::UI, true, Dark(alpha), false);
}

void CoverAll(float alpha) {
    RaiseEvent<CoverEnabledEventData>(CoverType::All, true, Dark(alpha), true);
}

void Uncover() {
    RaiseEvent<CoverEnabledEventData>(CoverType::All, false, Dark(0), false);
}

HomeMessageConfig Dialogue(const char* tag) {
    HomeMessageConfig config;
    config.tag = tag;
    config.priority = 99;
    config.showGuildMaster = true;
    config.showDialogueButton = true;
    config.animateText = true;
    return config;
}

void ShowDialogue(HomeMessageConfig config) {
    if (auto* const messages = GameServices::GetService<HomeMessages>())
        messages->AddOrUpdate(DIALOGUE, std::make_shared<HomeMessageConfig>(std::move(config)));
}

void RemoveDialogue() {
    if (auto* const messages = GameServices::GetService<HomeMessages>()) messages->RemoveKey(DIALOGUE);
}

void ShowMessageInFront(TutorialGuildMasterMessageConfig config) {
    config.showDark = true;
    if (auto* const bubble = GameServices::GetService<TutorialGuildMasterMessage>()) bubble->Show(config);
}

void HideMessageInFront() {
    if (auto* const bubble = GameServices::GetService<TutorialGuildMasterMessage>()) bubble->Disable();
}

void MarkAsNew(std::uint64_t skin) {
    if (auto* const game = GameServices::Gameplay()) game->PlayerInventory().MarkAsNew(skin);
}

}  // namespace client::StepScript
