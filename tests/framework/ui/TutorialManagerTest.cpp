/*
 * Checks how the tutorial manager plays a scripted tutorial: step actions, waiting, blocked taps
 * and the marker. The fixture opens the "tutorial" template and hands the manager a tutorial whose
 * steps the tests fill in before they start it. Step actions run inside StartTutorial and
 * SetShouldWait, so the tests compare recorded calls right afterwards. The blocker and the marker
 * follow in later frames, so the tests step the driver before they look at those.
 */
#include "engine/data/TypeRegistry.h"
#include "framework/ui/TutorialManager.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

void RegisterTutorial(engine::TypeRegistry& types) {
    RegisterUi(types);
    types.Add<TutorialManager, TutorialMarker, TutorialTag>();
}

class TestTutorial final : public Tutorial {
public:
    std::int32_t Version() const override { return 3; }
    std::int32_t InitStep() const override { return initStep; }
    std::string Type() const override { return "first"; }
    bool IsCompleted() const override { return false; }
    const std::vector<StepPtr>& Steps() const override { return steps; }
    void OnStart() override { calls += "start "; }
    void OnFinish() override { calls += "finish "; }

    TutorialStep& Add(std::string name) {
        auto step = std::make_shared<TutorialStep>();
        step->name = std::move(name);
        steps.push_back(step);
        return *step;
    }

    std::int32_t initStep = 0;
    std::vector<StepPtr> steps;
    std::string calls;
};

class TutorialManagerTest : public UiFixture {
protected:
    // The body runs after the member initializers below, so these two frames already include the
    // opened template.
    TutorialManagerTest() : UiFixture(RegisterTutorial) { driver.Step(2); }

    /// Adds a step that waits for a tap on the element with this tag.
    TutorialStep& AddTap(const std::string& tag) {
        TutorialStep& step = tutorial->Add(tag);
        step.tag = tag;
        step.blockInput = step.showMarker = true;
        // Without this request the manager would finish the step at once and go on to the next.
        step.onStart = [this] { manager.SetShouldWait(true); };
        return step;
    }
    // Asks what is in the way at the middle of the button instead of tapping it, so a check
    // doesn't advance the tutorial.
    bool CanTap(const char* button) {
        return engine::FindObstacle(driver.Find(button), engine::MiddleOnScreen(driver.Find(button)),
                                    engine::TouchKind::Tap)
            .empty();
    }

    TutorialManager& manager = *Open("tutorial").Get<TutorialManager>();
    const std::shared_ptr<TestTutorial> tutorial = std::make_shared<TestTutorial>();
};

TEST_F(TutorialManagerTest, OnlyTheElementOfTheCurrentStepTakesTaps) {
    AddTap("attack").showMarkerDelay = 0.5f;
    AddTap("slot7").returnToStep = 1;
    // This step has no tag and asks for no blocker or marker, so other buttons can be tapped while
    // it waits.
    tutorial->Add("free").onStart = [this] { manager.SetShouldWait(true); };
    ASSERT_TRUE(manager.StartTutorial(tutorial));
    EXPECT_FALSE(manager.StartTutorial(std::make_shared<TestTutorial>()))
        << "only one tutorial runs at a time";
    driver.Step(2);

    EXPECT_TRUE(CanTap("Attack"));
    EXPECT_FALSE(CanTap("Flee"));
    // Taps the place on the screen, whatever is on top there. The blocker takes the tap, so the
    // index stays 0.
    driver.TapAt(engine::MiddleOnScreen(driver.Find("Flee")));
    EXPECT_EQ(manager.CurrentStepIndex(), 0);
    EXPECT_FALSE(driver.Sees("Marker"));
    // Moves the buttons while the marker is still delayed. A position remembered from the start of
    // the step would now be wrong.
    driver.Find("Buttons").SetAnchoredPosition({20, 60});
    // Goes frame by frame to stop at the first one with the marker. The limit of 60 frames turns a
    // missing marker into a failure instead of an endless loop.
    for (int i = 0; i < 60 && !driver.Sees("Marker"); ++i) driver.Step();
    EXPECT_TRUE(driver.Sees("Marker"));
    EXPECT_EQ(driver.Find("Marker").WorldPosition(), driver.Find("Attack").WorldPosition())
        << "the marker is in place in its first frame";
    driver.Find("Buttons").SetAnchoredPosition({40, 90});
    driver.Step();
    EXPECT_EQ(driver.Find("Marker").WorldPosition(), driver.Find("Attack").WorldPosition());
    driver.SavePicture(std::filesystem::path(testing::TempDir()) / "tutorial.png");

    driver.Tap("Attack");
    driver.Step(2);
    EXPECT_FALSE(CanTap("Attack")) << "it is behind the blocker again";
    EXPECT_FALSE(CanTap("Slot")) << "its tag has no id yet";
    // With the id 7, the element matches the step's tag "slot7" and can be tapped from the next
    // frame on.
    driver.Find<TutorialTag>("Slot").SetupTag("7");
    driver.Step();
    const auto progress = Services::Core()->GetService<ITutorialStatus>()->Progress();
    ASSERT_TRUE(progress);
    EXPECT_EQ(progress->version, 3);
    EXPECT_EQ(progress->stepNo, 1);
    EXPECT_EQ(progress->totalSteps, 3);
    EXPECT_EQ(progress->stepName, "slot7");
    EXPECT_EQ(progress->returnToStep, 1);

    driver.Tap("Slot");
    driver.Step(2);
    EXPECT_TRUE(CanTap("Flee"));
    EXPECT_FALSE(driver.Sees("Marker"));
    // The last step has no element to tap, so the test ends the wait itself, which finishes the
    // tutorial within this call.
    manager.SetShouldWait(false);
    EXPECT_FALSE(manager.IsAnyTutorialActive());
    EXPECT_EQ(tutorial->calls, "start finish ");
    EXPECT_EQ(Problems(), "");
}

TEST_F(TutorialManagerTest, StepsWaitOnlyIfTheirActionsRequestIt) {
    std::string calls;
    TutorialStep& first = tutorial->Add("at once");
    first.onStart = [&] { calls += "1 "; };
    first.onFinish = [&] {
        calls += "1end ";
        // A wait requested while a step finishes holds back the next step: "2 " is missing until
        // the wait ends.
        manager.SetShouldWait(true);
    };
    tutorial->Add("next").onStart = [&] { calls += "2 "; };
    manager.StartTutorial(tutorial);
    EXPECT_EQ(calls, "1 1end ");
    manager.SetShouldWait(false);
    EXPECT_EQ(calls, "1 1end 2 ");
    EXPECT_FALSE(manager.IsAnyTutorialActive());

    // An initial step past the end, here 9 with two steps, finishes the tutorial at once.
    tutorial->initStep = 9;
    EXPECT_TRUE(manager.StartTutorial(tutorial));
    EXPECT_FALSE(manager.IsAnyTutorialActive());
    EXPECT_EQ(tutorial->calls, "start finish start finish ");
}

TEST_F(TutorialManagerTest, StepActionCanStopItsTutorialOrStartAnother) {
    const auto next = std::make_shared<TestTutorial>();
    next->Add("waits").onStart = [this] { manager.SetShouldWait(true); };
    // Runs inside a step action, while the manager is still busy with the old tutorial. It must
    // not continue with that one afterwards.
    const auto change = [&] {
        manager.StopTutorial();
        manager.StartTutorial(next);
    };
    for (auto TutorialStep::*const action : {&TutorialStep::onStart, &TutorialStep::onFinish}) {
        tutorial->steps.clear();
        tutorial->Add("changes").*action = change;
        manager.StartTutorial(tutorial);
        EXPECT_EQ(manager.CurrentTutorial(), next.get());
        ASSERT_TRUE(manager.CurrentStep());
        EXPECT_EQ(manager.CurrentStep()->name, "waits");
        // Finishes the second tutorial, since the next round can't start one while another is
        // active.
        manager.SetShouldWait(false);
        EXPECT_FALSE(manager.IsAnyTutorialActive());
    }

    tutorial->steps.clear();
    tutorial->Add("stops").onStart = [this] { manager.StopTutorial(); };
    manager.StartTutorial(tutorial);
    driver.Step(2);
    EXPECT_TRUE(CanTap("Flee")) << "the blocker is gone";
    manager.StartTutorial(next);
    EXPECT_EQ(manager.CurrentStep()->name, "waits") << "the next tutorial plays";
}

}  // namespace
}  // namespace framework
