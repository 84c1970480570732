#include "client/firstplay/StepScript.h"

#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/home/HomeMessages.h"
#include "client/tutorial/TutorialManager.h"
#include "client/tutorial/TutorialStep.h"
#include "client/tutorial/TutorialUtils.h"

namespace client::StepScript {

using game::model::CoverEnabledEventData;
using game::model::CoverType;
using game::model::RaiseEvent;

namespace {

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
    if (*fields.saveOnEndpoint) step->saveOnEndpoint = fields.saveOnEndpoint;
    step->onStart = std::move(fields.onStart);
    step->onFinish = std::move(fields.onFinish);
    return step;
}

Action Hold() {
    auto* const tutorials = GameServices::TutorialManager();
    if (tutorials) tutorials->SetShouldWait(true);
    return InThisStep([] { GameServices::TutorialManager()->SetShouldWait(false); });
}

Action InThisStep(Action action) {
    const auto currentStep = []() -> Step {
        const auto* const tutorials = GameServices::TutorialManager();
        const auto* const tutorial = tutorials ? tutorials->CurrentTutorial() : nullptr;
        return tutorial ? tutorial->GetStep(tutorials->CurrentStepIndex()) : nullptr;
    };
    // After a restart there are other steps, perhaps at the same addresses.
    return [currentStep, step = Step::weak_type(currentStep()), action = std::move(action)] {
        if (!step.expired() && currentStep() == step.lock()) action();
    };
}

void HoldUntil(std::function<bool()> condition) {
    TutorialUtils::WaitUntil(std::move(condition), Hold());
}

bool IsOpen(PanelType type) {
    const auto* const panels = GameServices::GetService<PanelsManager>();
    return panels && panels->IsOpen(type);
}

void InPanel(PanelType type, Action action, std::shared_ptr<const framework::PanelConfig> config) {
    if (IsOpen(type)) return action();
    TutorialUtils::WaitForPanelOpened(type, std::move(action));
    // When it is the one that loads, the second request changes nothing.
    PanelsManager::ShowWhenReady(type, std::move(config));
}

void CoverHome() {
    RaiseEvent<CoverEnabledEventData>(CoverType::UI, true, Dark(0.5f), false);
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

}  // namespace client::StepScript
