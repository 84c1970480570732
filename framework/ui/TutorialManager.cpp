/*
 * Plays one tutorial at a time, step by step. `PlayTutorialStep` runs the start action of a step
 * and then calls `FinishStep`, which runs the finish action and goes on to the next step. An
 * action can hold this up with `SetShouldWait(true)`; `SetShouldWait(false)` or a tap on the
 * step's tag then continues. When there is no further step, `StopTutorial` clears the state.
 * Actions may stop the tutorial themselves, so they are called through `Run`, which reports
 * whether the same run is still going.
 */
#include "framework/ui/TutorialManager.h"

#include <utility>

#include "framework/core/FindService.h"
#include "framework/core/Format.h"
#include "framework/core/ServiceLocator.h"

namespace framework {
namespace {

/// Makes all tags register again, so that the manager finds the one that the current step names.
void ReregisterTags() {
    if (Services::Initialized())
        Services::Core()->EventsHub().Rise(std::make_shared<TutorialStepChangedDataSet>());
}

}  // namespace

void TutorialManager::Describe(engine::Descriptor<TutorialManager>& d) {
    d.Fields<&TutorialManager::_blocker, &TutorialManager::_markers>();
}

bool TutorialManager::StartTutorial(std::shared_ptr<Tutorial> tutorial,
                                    const std::function<void()>& onTutorialStart) {
    if (!tutorial || tutorial->IsCompleted() || _currentTutorial) return false;
    _currentTutorial = tutorial;
    _currentStepIndex = tutorial->InitStep();
    BlockInput(true);
    // Each action may stop the tutorial, and then nothing after it is run. The result is still
    // true because the tutorial did start.
    if (Run(onTutorialStart) && Run([&] { tutorial->OnStart(); })) PlayTutorialStep();
    return true;
}

void TutorialManager::StopTutorial() {
    if (!_currentTutorial) return;
    BlockInput(false);
    if (Services::Initialized())
        Services::Log()->Info("Tutorial completed, tutorial type " + _currentTutorial->Type());
    // `_currentTutorial` is still set here, so `StartTutorial` returns false if `OnFinish` calls
    // it.
    _currentTutorial->OnFinish();
    // Tells each `Run` still in progress that its tutorial is over.
    ++_run;
    _currentTutorial = nullptr;
    _currentStep = nullptr;
    // `PlayTutorialStep` does nothing in state `Started`, so without this reset the next tutorial
    // wouldn't play.
    _stepState = TutorialStepState::Unknown;
    LeaveTag();
}

void TutorialManager::SetShouldWait(bool value) {
    if (!_currentTutorial) return;
    _shouldWait = value;
    if (value) return;
    // In state `Unknown`, the start action is still running, and the step ends right after it. In state
    // `Ended`, the finish action has made the manager wait.
    if (_stepState == TutorialStepState::Started) return FinishStep();
    if (_stepState == TutorialStepState::Ended) PlayNextStep();
}

void TutorialManager::RegisterTag(framework::TutorialTag& tag) {
    const std::string name = tag.Tag();
    if (!_currentTutorial || _isSuspended || name.empty() || name != _tutorialTag) return;
    // If several tags have the same name, the first to register stays the current one.
    if (_currentTag && _currentTag->Tag() == name) return;
    if (_currentTag) _currentTag->Deactivate();
    _currentTag = &tag;
    tag.Activate();
    for (const auto& marker : _markers)
        if (marker && _currentStep && _currentStep->ShouldActivateMarker(*marker))
            marker->Activate(tag, _currentStep->showMarkerDelay);
}

void TutorialManager::UnregisterTag(const framework::TutorialTag& tag) {
    if (_currentTag.Get() != &tag) return;
    LeaveTag();
    // Another tag with the same name may still exist and can now take over.
    ReregisterTags();
}

void TutorialManager::TutorialTagSelected(const framework::TutorialTag& tag) {
    const std::string name = tag.Tag();
    // Part of the name is enough here, unlike in `RegisterTag`: a step with the tag "Shop" also
    // ends when "ShopButton" is selected.
    if (_tutorialTag.empty() || name.find(_tutorialTag) == std::string::npos) return;
    if (Services::Initialized()) Services::Log()->Info("Tutorial tag selected: " + name);
    _shouldWait = false;
    FinishStep();
}

std::optional<TutorialProgress> TutorialManager::Progress() const {
    if (!_currentTutorial || !_currentStep) return std::nullopt;
    return TutorialProgress{_currentTutorial->Version(),    GetCurrentStepNo(),
                            _currentTutorial->TotalSteps(), _currentStep->name,
                            _currentStep->returnToStep,     _currentStep->saveOnEndpoint};
}

void TutorialManager::Awake() {
    if (!Services::Initialized()) return;
    Services::Core()->AddService<TutorialManager>(this);
    Services::Core()->AddService<ITutorialStatus>(this);
}

void TutorialManager::PlayTutorialStep() {
    if (!_currentTutorial || _stepState == TutorialStepState::Started) return;
    _currentStep = _currentTutorial->GetStep(_currentStepIndex);
    if (!_currentStep) return StopTutorial();
    // Must come before the start action, which may ask the manager to wait.
    _shouldWait = false;
    BlockInput(_currentStep->blockInput);
    _tutorialTag = _currentStep->tag;
    _stepState = TutorialStepState::Unknown;
    // If the action stopped the tutorial, `_currentStep` is null or belongs to another run, so
    // nothing more may be done here.
    if (!Run(_currentStep->onStart)) return;
    _stepState = TutorialStepState::Started;
    OnStepChanged();
    FinishStep();
}

void TutorialManager::OnStepChanged() {
    if (!Services::Initialized()) return;
    ReregisterTags();
    Services::Log()->Info(SafeFormat("Playing tutorial step index: {0}, tutorial type: {1}",
                                     _currentStepIndex, _currentTutorial->Type()));
}

void TutorialManager::SetSuspended(bool isSuspended) {
    // The new value is stored even if no step is playing, so it also applies to a tutorial that
    // starts later.
    if (std::exchange(_isSuspended, isSuspended) == isSuspended || !_currentStep) return;
    // `BlockInput` reads `_isSuspended`, so this unblocks the input on suspending and restores the
    // step's own setting on resuming.
    BlockInput(_currentStep->blockInput);
    isSuspended ? LeaveTag() : ReregisterTags();
}

void TutorialManager::FinishStep() {
    if (!_currentTutorial || !_currentStep || _shouldWait || _stepState == TutorialStepState::Ended) return;
    LeaveTag();
    if (!Run(_currentStep->onFinish)) return;
    _stepState = TutorialStepState::Ended;
    // The finish action may have asked to wait. The step is then over, and `SetShouldWait(false)`
    // starts the next one.
    if (!_shouldWait) PlayNextStep();
}

void TutorialManager::PlayNextStep() {
    ++_currentStepIndex;
    PlayTutorialStep();
}

bool TutorialManager::Run(const std::function<void()>& action) {
    // Keep the tutorial and its step alive until the action has finished.
    const auto tutorial = _currentTutorial;
    const auto step = _currentStep;
    // Comparing the number also notices when the action stopped the tutorial and started another:
    // `_currentTutorial` is set again, but `_run` has gone from, say, 3 to 4.
    const int run = _run;
    if (action) action();
    return run == _run;
}

void TutorialManager::BlockInput(bool blocks) {
    if (_blocker) _blocker->ChangeActive(blocks && !_isSuspended);
}

// Markers are switched off even if there is no current tag.
void TutorialManager::LeaveTag() {
    if (_currentTag) _currentTag->Deactivate();
    _currentTag = nullptr;
    for (const auto& marker : _markers)
        if (marker) marker->Deactivate();
}

}  // namespace framework
