#include "client/firstplay/InitialTutorial.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/firstplay/InitialTutorial_ServerData.h"
#include "client/tutorial/TutorialManager.h"
#include "client/tutorial/TutorialStep.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

/// Returns null if the tutorial isn't running.
const InitialTutorial* Running() {
    const auto* const tutorials = GameServices::TutorialManager();
    return tutorials ? dynamic_cast<const InitialTutorial*>(tutorials->CurrentTutorial()) : nullptr;
}

}  // namespace

std::int32_t InitialTutorial::InitStep() const {
    return GameServices::Data(&Root::tutorialSave, &game::model::TutorialSave::returnToStep);
}

bool InitialTutorial::IsCompleted() const {
    const auto* const save = GameServices::Data(&Root::tutorialSave);
    const std::int32_t version = save ? ValueOf(save->tutorialVersion) : 0;
    const std::int32_t step = InitStep();
    const auto count = static_cast<std::int32_t>(Steps().size());
    // The tutorial also counts as completed if the saved step can't be played, because it isn't in the list
    // or belongs to another version of the tutorial.
    if ((version >= 1 && version != Version()) || step < 0 || step >= count) {
        const std::string savedStep = save && save->returnToStep ? std::to_string(step) : "";
        if (framework::Services::Initialized())
            framework::Services::Log()->Info(framework::SafeFormat(
                "Tutorial completed\nsave version: {0}, version: {1}\nsave step: {2}, stepsCount: {3}",
                version, Version(), savedStep, count));
        return true;
    }
    return MyGuildId() > 0;
}

std::int32_t InitialTutorial::TotalSteps() const {
    const auto isCounted = [](const StepPtr& step) {
        const auto* const own = dynamic_cast<const TutorialStep*>(step.get());
        return own && own->sendToBI;
    };
    if (!_totalSteps) _totalSteps = static_cast<std::int32_t>(std::ranges::count_if(Steps(), isCounted));
    return *_totalSteps;
}

void InitialTutorial::OnStart() {
    InitialTutorial_ServerData::Setup();
    Trainings::Create();
    using enum AvatarEmotion;
    if (auto* const tutorials = GameServices::GetService<TutorialManager>())
        tutorials->GenerateHeroesImage({-2, -3, -4, -3, -4, -3, -4, -11, -11},
                                       {Normal, Normal, Normal, Happy, Crying, Crying, Happy, Happy, Crying});
}

std::shared_ptr<framework::Tutorial> FirstTutorial::Create() {
    if (GameServices::GameName() == GameServices::GameCodeName::TheDrovik)
        return std::make_shared<drovik::InitialTutorial>();
    return std::make_shared<InitialTutorial>();
}

bool FirstTutorial::BlocksPanel(PanelType type) const {
    // The panels that the player opens during the tutorial. The popups of the script and of the dice are
    // opened without this check.
    constexpr PanelType ON_THE_WAY[] = {PanelType::Main, PanelType::Hero, PanelType::HeroEdit,
                                        PanelType::TrainingPanel, PanelType::TrainingPreview};
    const auto* const running = Running();
    // In the last step the player may open any panel to look for a guild.
    return running && GameServices::TutorialManager()->CurrentStep() != running->Steps().back().get() &&
           std::ranges::find(ON_THE_WAY, type) == std::end(ON_THE_WAY);
}

bool FirstTutorial::IsWonLater(std::uint64_t skin) const {
    const auto* const running = Running();
    return skin == TRAINING_SWORD && running &&
           GameServices::TutorialManager()->CurrentStepIndex() < running->FirstTraining();
}

void FirstTutorial::Awake() {
    GameServices::AddService<IFirstTutorial>(this);
}

}  // namespace client
