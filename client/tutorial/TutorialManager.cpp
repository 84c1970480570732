#include "client/tutorial/TutorialManager.h"

#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/tutorial/TutorialGuildMasterMessage.h"
#include "client/tutorial/TutorialStep.h"
#include "client/tutorial/TutorialUtils.h"
#include "engine/core/Engine.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"

namespace client {

using game::model::CoverType;

namespace {

constexpr float SECONDS_AFTER_REFUSAL = 5;

}  // namespace

void TutorialManager::Describe(engine::Descriptor<TutorialManager>& d) {
    d.Base<framework::TutorialManager>();
    d.Fields<&TutorialManager::_heroImage, &TutorialManager::_image>();
}

void TutorialManager::StopTutorial() {
    framework::TutorialManager::StopTutorial();
    // Continue the game, which an explanation may have paused.
    GetEngine().GetClock().SetTimeScale(1);
    game::model::RaiseEvent<game::model::CoverEnabledEventData>(CoverType::All, false,
                                                                engine::Color{0, 0, 0, 0}, false);
    TutorialUtils::ClearAll();
    game::model::RaiseEvent<game::model::TutorialStoppedEventData>();
    if (auto* const bubble = GameServices::GetService<TutorialGuildMasterMessage>()) bubble->Disable();
}

std::int32_t TutorialManager::GetCurrentStepNo() const {
    if (!CurrentTutorial()) return 0;
    std::int32_t count = 0;
    for (std::int32_t i = 0; i <= CurrentStepIndex(); ++i) {
        const auto step = CurrentTutorial()->GetStep(i);
        if (!step) break;
        const auto* const own = dynamic_cast<const TutorialStep*>(step.get());
        if (own && own->sendToBI) ++count;
    }
    return count;
}

void TutorialManager::GenerateHeroesImage(std::vector<std::int64_t> ids,
                                          std::vector<AvatarEmotion> emotions) {
    StopRoutine(_generating);
    if (_heroImage && _image) _generating = StartRoutine(Generate(std::move(ids), std::move(emotions)));
}

void TutorialManager::Awake() {
    framework::TutorialManager::Awake();
    GameServices::AddService<TutorialManager>(this);
    Listen(this);
}

void TutorialManager::LateUpdate() {
    // Players who have played before may reach a new level with any roll. Suspend the step while the popup
    // for that is open, so that they can tap it. But don't suspend a step that has paused the game: only the
    // step can resume it, and the popup's animation waits for that.
    const auto* const panels = GameServices::GetService<PanelsManager>();
    SetSuspended(IsAnyTutorialActive() && panels && panels->IsOpen(PanelType::LevelUp) &&
                 GetEngine().GetClock().TimeScale() > 0);
}

void TutorialManager::OnDestroy() {
    TutorialUtils::ClearAll();
}

void TutorialManager::OnStepChanged() {
    framework::TutorialManager::OnStepChanged();
    const auto* const step = dynamic_cast<const TutorialStep*>(CurrentStep());
    if (step && step->sendToBI) Save();
}

void TutorialManager::Save() {
    StopRoutine(_saving);
    const auto* const step = dynamic_cast<const TutorialStep*>(CurrentStep());
    auto* const game = GameServices::Gameplay();
    if (!step || !game || step->saveOnEndpoint != TutorialStep::SAVE_REQUEST) return;
    const auto finish = [this](bool success) {
        StopRoutine(_saving);
        if (!success) _saving = StartRoutine(SaveLater());
    };
    game->gameActions.SaveTutorialStep(step->restoreState, framework::Bind(this, finish));
}

engine::Routine TutorialManager::SaveLater() {
    co_await engine::Seconds(SECONDS_AFTER_REFUSAL);
    _saving = {};
    Save();
}

engine::Routine TutorialManager::Generate(std::vector<std::int64_t> ids,
                                          std::vector<AvatarEmotion> emotions) {
    _heroImage->Owner().SetActive(true);
    for (std::size_t i = 0; i < ids.size(); ++i) {
        // Reset the picture first. Otherwise the image would keep the earlier one, or not request the same
        // hero again.
        _heroImage->Setup(0);
        _image->SetSprite(nullptr);
        _heroImage->Setup(ids[i], i < emotions.size() ? emotions[i] : AvatarEmotion::Normal);
        co_await engine::Until([this] { return _image->GetSprite() != nullptr; });
    }
    _heroImage->Owner().SetActive(false);
}

}  // namespace client
