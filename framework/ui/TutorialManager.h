#pragma once

#include "framework/core/ITutorialStatus.h"
#include "framework/ui/Tutorial.h"
#include "framework/ui/TutorialBlocker.h"
#include "framework/ui/TutorialMarker.h"

namespace framework {

/// Plays one tutorial at a time, on top of the normal screens, which the player continues to use.
class TutorialManager : public engine::Component, public ITutorialStatus {
public:
    static void Describe(engine::Descriptor<TutorialManager>& d);

    /// Returns false if the tutorial is null or completed, or if another one is running.
    bool StartTutorial(std::shared_ptr<Tutorial> tutorial, const std::function<void()>& onTutorialStart = {});
    virtual void StopTutorial();

    /// The actions of a step set this to make the manager wait. Clearing it later continues the tutorial.
    bool ShouldWait() const { return _shouldWait; }
    void SetShouldWait(bool value);

    /// Called when the element of a tag becomes available.
    void RegisterTag(framework::TutorialTag& tag);
    /// Called when the element of a tag is no longer available. Another element with the same tag replaces it
    /// as soon as there is one.
    void UnregisterTag(const framework::TutorialTag& tag);
    /// Called when the player has tapped the element of a tag. Finishes the step if the tag contains the one
    /// that the step names: tags of list elements end with an id.
    void TutorialTagSelected(const framework::TutorialTag& tag);

    bool IsAnyTutorialActive() const override { return _currentTutorial != nullptr; }
    std::optional<TutorialProgress> Progress() const override;

    const Tutorial* CurrentTutorial() const { return _currentTutorial.get(); }
    const TutorialStep* CurrentStep() const { return _currentStep.get(); }
    std::int32_t CurrentStepIndex() const { return _currentStepIndex; }
    /// The tag of the element that the current step points at. Kept when the tutorial ends.
    const std::string& TutorialTag() const { return _tutorialTag; }
    /// The number of the current step in the progress that is sent to the server.
    virtual std::int32_t GetCurrentStepNo() const { return _currentStepIndex; }

protected:
    void Awake() override;

    virtual void PlayTutorialStep();
    virtual void OnStepChanged();

    /// Suspends the effects of the current step while the player has to deal with something that isn't part
    /// of the script: taps aren't blocked, and no element is highlighted.
    void SetSuspended(bool isSuspended);

private:
    enum class TutorialStepState : std::int32_t { Unknown = 0, Started = 1, Ended = 2 };

    void FinishStep();
    void PlayNextStep();
    /// Runs an action of the script. Returns false if the action has stopped the tutorial, even if it has
    /// started another one since.
    bool Run(const std::function<void()>& action);
    void BlockInput(bool blocks);
    void LeaveTag();

    engine::Ref<TutorialBlocker> _blocker;
    std::vector<engine::Ref<TutorialMarker>> _markers;

    std::shared_ptr<Tutorial> _currentTutorial;
    Tutorial::StepPtr _currentStep;
    std::int32_t _currentStepIndex = 0;
    engine::Ref<framework::TutorialTag> _currentTag;
    TutorialStepState _stepState = TutorialStepState::Unknown;
    std::string _tutorialTag;
    bool _shouldWait = false;
    bool _isSuspended = false;
    /// Counts the tutorials that have ended, so that `Run` notices when an action ends one.
    int _run = 0;
};

}  // namespace framework
