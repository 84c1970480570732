/*
 * Runs small made-up tutorials on the home screen and checks which steps are saved, when pending
 * actions run and what remains after a stop. A test fills the lesson with Add() and then passes it
 * to StartTutorial(). A step whose onStart doesn't ask the manager to wait is followed by the next
 * one immediately, so a lesson runs through to its first waiting step. Actions registered with
 * TutorialUtils are separate from the steps and run in later frames.
 */
#include "client/core/PanelsManager.h"
#include "client/tutorial/TutorialGuildMasterMessage.h"
#include "client/tutorial/TutorialManager.h"
#include "client/tutorial/TutorialStep.h"
#include "client/tutorial/TutorialUtils.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"

namespace client {
namespace {

using server::At;
using server::Json;
using server::Number;

class Lesson final : public framework::Tutorial {
public:
    // Saved steps carry this number as tut_ver.
    std::int32_t Version() const override { return 3; }
    std::int32_t InitStep() const override { return 0; }
    std::string Type() const override { return "lesson"; }
    bool IsCompleted() const override { return false; }
    const std::vector<StepPtr>& Steps() const override { return steps; }

    std::vector<StepPtr> steps;
};

/// Starts on the home screen of an experienced player.
class RunningTutorialTest : public GameOnDevice {
protected:
    void SetUp() override {
        Start();
        EnterHome();
        tutorials = GameServices::GetService<TutorialManager>();
        // Forgets the requests of the start, so the tests count only their own.
        server.ForgetRequests();
    }

    // The lesson shares ownership of the step, so the returned reference stays valid when the list
    // grows. Names count from zero: the first is "step 0".
    TutorialStep& Add(bool isSent, std::function<void()> onStart = {}) {
        auto step = std::make_shared<TutorialStep>();
        step->sendToBI = isSent;
        step->name = "step " + std::to_string(lesson->steps.size());
        step->onStart = std::move(onStart);
        TutorialStep& added = *step;
        lesson->steps.push_back(std::move(step));
        return added;
    }
    std::function<void()> Wait() {
        return [this] { tutorials->SetShouldWait(true); };
    }
    // Looks for something in the way at the middle of the node; an empty result means that a tap
    // gets through.
    bool CanTap(const char* target) {
        const engine::Node& node = driver->Find(target);
        return engine::FindObstacle(node, engine::MiddleOnScreen(node), engine::TouchKind::Tap).empty();
    }

    TutorialManager* tutorials = nullptr;
    const std::shared_ptr<Lesson> lesson = std::make_shared<Lesson>();
};

TEST_F(RunningTutorialTest, OnlyStepsThatCountAreSavedOnTheServer) {
    Add(false);
    Add(true).restoreState = 5;
    Add(true).saveOnEndpoint = "player/changename";
    Add(false);
    TutorialStep& last = Add(true, Wait());
    last.returnToStep = 2;
    ASSERT_TRUE(tutorials->StartTutorial(lesson));
    // Only steps with sendToBI are numbered. Here these are the ones at indices 1, 2 and 4, so the
    // last has number 3. The second of them names another endpoint, which leaves numbers 1 and 3
    // for savetutorial.
    EXPECT_EQ(tutorials->GetCurrentStepNo(), 3);
    Until([this] { return Sent("logged/player/savetutorial") == 2; });

    const auto sent = SentRequests(server, "logged/player/savetutorial");
    EXPECT_EQ(Number(At(sent[0], {"restore_state"})), 5);
    EXPECT_EQ(Number(At(sent[0], {"step_no"})), 1);
    // Unset values are left out of the request instead of being sent as zero.
    EXPECT_EQ(sent[0].Find("return_to_step"), nullptr);
    EXPECT_EQ(sent[1].Find("restore_state"), nullptr);
    EXPECT_EQ(Number(At(sent[1], {"step_no"})), 3);
    EXPECT_EQ(Number(At(sent[1], {"return_to_step"})), 2);
    EXPECT_EQ(Number(At(sent[1], {"tut_ver"})), 3);
}

TEST_F(RunningTutorialTest, PendingActionsRunOnceAndInOrder) {
    std::string calls;
    const auto record = [&calls](std::string what) { return [&calls, what] { calls += what + " "; }; };
    TutorialUtils::WaitForPanelOpened(PanelType::Hero, record("first"));
    TutorialUtils::WaitForPanelOpened(PanelType::Hero, [&] {
        calls += "second ";
        // Registered while the actions for this panel are running, this one must still run, after
        // those already pending.
        TutorialUtils::WaitForPanelOpened(PanelType::Hero, record("added"));
    });
    TutorialUtils::WaitForPanelClosed(PanelType::Hero, record("closed"));
    TutorialUtils::WaitUntil([] { return true; }, record("until"));
    EXPECT_EQ(calls, "") << "not before the next frame";
    // A wait of zero seconds drops its action, so this word must be missing from the result.
    TutorialUtils::WaitSeconds(0, record("never"));
    PanelsManager::Show(PanelType::Hero);
    Until([&] { return calls.ends_with("added "); });
    EXPECT_EQ(calls, "until first second added ");

    PanelsManager::Show(PanelType::Main);
    Until([&] { return calls.ends_with("closed "); });
    calls.clear();
    TutorialUtils::WaitForPanelOpened(PanelType::Hero, record("panel"));
    TutorialUtils::WaitFrames(2, record("frames"));
    TutorialUtils::WaitSeconds(0.1f, record("seconds"));
    // One action of each kind is pending. Opening the panel and waiting half a second would
    // trigger them if any had survived.
    TutorialUtils::ClearAll();
    PanelsManager::Show(PanelType::Hero);
    driver->Wait(0.5f);
    EXPECT_EQ(calls, "");
}

TEST_F(RunningTutorialTest, StepWhosePanelOpensAtOnceIsSavedAndPlayedOnce) {
    // Opens the panel once beforehand, so that the step can later show it without a long wait.
    PanelsManager::Show(PanelType::Hero);
    Until([] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::Hero) != nullptr; });
    PanelsManager::Show(PanelType::Main);
    driver->Wait(1);
    int played = 0;
    Add(true, [this] {
        tutorials->SetShouldWait(true);
        // The action is registered before the panel is shown, so the opening can't be missed.
        TutorialUtils::WaitForPanelOpened(PanelType::Hero, [this] { tutorials->SetShouldWait(false); });
        PanelsManager::Show(PanelType::Hero);
    });
    Add(true, [&] {
        ++played;
        tutorials->SetShouldWait(true);
    });
    tutorials->StartTutorial(lesson);
    driver->Wait(0.5f);
    // Indices count from zero, so this is the second step. A double advance would go past it or
    // play it again.
    EXPECT_EQ(tutorials->CurrentStepIndex(), 1);
    EXPECT_EQ(played, 1);
    Until([this] { return Sent("logged/player/savetutorial") == 2; });
}

TEST_F(RunningTutorialTest, StoppingATutorialRemovesEverythingOfIt) {
    using game::model::CoverType;
    bool isLate = false;
    Add(false, [&] {
        tutorials->SetShouldWait(true);
        // The test runs 70 frames before the stop and 40 after it. That is more than 90, so the
        // action would run if the stop left it pending.
        TutorialUtils::WaitFrames(90, [&] { isLate = true; });
        game::model::RaiseEvent<game::model::CoverEnabledEventData>(CoverType::All, true,
                                                                    engine::Color{0, 0, 0, 0.5f}, true);
        GameServices::GetService<TutorialGuildMasterMessage>()->Show(
            {.tag = "NO SUCH TEXT", .msg = "Look!", .showDark = true});
        driver->GetEngine().GetClock().SetTimeScale(0);
    }).blockInput = true;
    tutorials->StartTutorial(lesson);
    // Counted in frames, because the step has stopped the game's clock.
    for (int i = 0; i < 70; ++i) driver->Step();
    EXPECT_TRUE(driver->Sees("Look!"));
    EXPECT_FALSE(CanTap("BottomMenu/Player"));

    // Maintenance, required updates of the game and restarts raise this event, too.
    game::model::RaiseEvent<game::model::StopTutorialEventData>();
    for (int i = 0; i < 40; ++i) driver->Step();
    EXPECT_FALSE(GameServices::IsAnyTutorialActive());
    EXPECT_FALSE(isLate);
    EXPECT_FALSE(driver->Sees("Look!"));
    EXPECT_EQ(driver->GetEngine().GetClock().TimeScale(), 1);
    // The same button was blocked before the stop, so opening the panel shows that the cover and
    // the input block are gone.
    driver->Tap("BottomMenu/Player");
    Until([] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::Hero) != nullptr; });
}

}  // namespace
}  // namespace client
