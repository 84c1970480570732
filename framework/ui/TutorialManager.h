#pragma once

#include "framework/core/ITutorialStatus.h"
#include "framework/ui/Tutorial.h"
#include "framework/ui/TutorialBlocker.h"
#include "framework/ui/TutorialMarker.h"

namespace framework {

/// Plays one tutorial at a time, on top of the screens that the player uses meanwhile.
class TutorialManager : public engine::Component, public ITutorialStatus {
public:
    static void Describe(engine::Descriptor<TutorialManager>& d);

    /// False when the tutorial is missing or completed, or while another one runs.
    bool StartTutorial(std::shared_ptr<Tutorial> tutorial, const std::function<void()>& onTutorialStart = {});
    virtual void StopTutorial();

    /// Actions of steps set this to let the manager wait, and clear it later to let it go on.
    bool ShouldWait() const { return _shouldWait; }
    void SetShouldWait(bool value);

    /// An element with a tag is there.
    void RegisterTag(framework::TutorialTag& tag);
    /// It isn't any more: another one with that tag takes its place, now or when it comes.
    void UnregisterTag(const framework::TutorialTag& tag);
    /// It was tapped. Elements of lists may have more in their tags than the step names.
    void TutorialTagSelected(const framework::TutorialTag& tag);

    bool IsAnyTutorialActive() const override { return _currentTutorial != nullptr; }
    std::optional<TutorialProgress> Progress() const override;

    const Tutorial* CurrentTutorial() const { return _currentTutorial.get(); }
    const TutorialStep* CurrentStep() const { return _currentStep.get(); }
    std::int32_t CurrentStepIndex() const { return _currentStepIndex; }
    /// The tag that the current step names.
    const std::string& TutorialTag() const { return _tutorialTag; }
    /// As the server counts.
    virtual std::int32_t GetCurrentStepNo() const { return _currentStepIndex; }

protected:
    void Awake() override;

    virtual void PlayTutorialStep();
    virtual void OnStepChanged();

    /// While the player has to attend to something that the script doesn't know, its steps neither block nor
    /// lift nor point at anything.
    void StandAside(bool isAside);

private:
    enum class TutorialStepState : std::int32_t { Unknown = 0, Started = 1, Ended = 2 };

    void FinishStep();
    void PlayNextStep();
    /// Runs what a script does at this point. False when that ended the step by itself, by stopping the
    /// tutorial or by starting another.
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
    bool _isAside = false;
    /// Differs once the tutorial that was running is over.
    int _run = 0;
};

}  // namespace framework
