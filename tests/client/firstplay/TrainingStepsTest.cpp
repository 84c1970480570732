/*
 * Resumes the tutorial at a saved step and checks how its steps and the training scores react to
 * taps, missing results and a sudden stop. PlayUntil() brings the game to the step in question;
 * then the tests mostly tap by themselves and compare Step() or the state of training -1 or -2.
 * The parameterized test at the end plays both trainings with very few and very many points.
 */
#include "client/battle/Trainings.h"
#include "engine/canvas/Button.h"
#include "game/model/Events.h"
#include "tests/client/firstplay/Newcomer.h"

namespace client {
namespace {

class TrainingStepsTest : public Newcomer {
protected:
    // Takes a path instead of a node. It hides the base class's CanTap() within this class, so it
    // repeats the search for obstacles.
    bool CanTap(const char* target) {
        const engine::Node& node = driver->Find(target);
        return engine::FindObstacle(node, engine::MiddleOnScreen(node), engine::TouchKind::Tap).empty();
    }
};

TEST_F(TrainingStepsTest, FirstTapAfterTheInvitationContinues) {
    ComeBack(15);
    // The first message, one that explains the dice while the game is paused, and the one after it.
    for (const auto& [step, place] :
         {std::pair(16, "Bubble/Text"), {21, "Next/Bubble/Arrow"}, {23, "Bubble/Text"}}) {
        PlayUntil(step);
        // PlayUntil() returns when the step has only just begun, so wait until its hint is visible
        // before tapping.
        Until([this] { return driver->Sees("Next/Bubble/Hint"); });
        const int before = Step();
        driver->TapAt(engine::MiddleOnScreen(driver->Find(place)));
        EXPECT_EQ(Step(), before + 1) << place;
    }
}

TEST_F(TrainingStepsTest, QuickTapsOnRollSkipNoMessageAndRollAsSoonAsItIsGold) {
    ComeBack(15);
    // The taps begin while the critical attack still covers the button.
    PlayUntil(40);
    const engine::Node& roll = driver->Find("Play/Roll");
    // Gives up after 50 taps, 0.15 seconds apart, which is about 7.5 seconds of game time. Before
    // each tap, the button must be active at step 45 and inactive at the others.
    const auto tapUntil = [&](int step) {
        for (int taps = 0; taps < 50 && Step() < step; ++taps) {
            EXPECT_EQ(roll.Get<engine::Button>()->IsInteractable(), Step() == 45) << Step();
            driver->TapAt(engine::MiddleOnScreen(roll));
            driver->Wait(0.15f);
        }
    };
    // This call is expected to use up its taps: step 41 shows a message that taps on the button
    // mustn't close, so step 42 isn't reached.
    tapUntil(42);
    EXPECT_EQ(Step(), 41) << "a message is skipped";
    PlayUntil(44);
    tapUntil(46);
    EXPECT_EQ(Step(), 46);
}

TEST_F(TrainingStepsTest, TapsDuringARollDoNotAdvanceTheTutorial) {
    ComeBack(15);
    PlayUntil(26);
    driver->Tap("Play/Roll");
    Until([] { return Step() == 27; });
    // The first tap has led to step 27. These three come while the dice still roll and must change
    // neither the step nor the training's count.
    for (int i = 0; i < 3; ++i) driver->Tap("Play/Roll");
    EXPECT_EQ(Step(), 27);
    PlayUntil(28);
    EXPECT_EQ(Trainings::StepNo(-1), 3);
}

TEST_F(TrainingStepsTest, RollWithoutAResultIsRepeated) {
    ComeBack(15);
    PlayUntil(19);
    const auto twoDice = server::Json::Parse(R"({"move": {"slots": [1, 1], "type": 1, "val": 250}})");
    // Two unusual responses are prepared: a bare one, then a bare one to which a move with only
    // two slots is added.
    server.OverrideResponse("logged/battle/tutorial", {.isBare = true});
    server.OverrideResponse("logged/battle/tutorial", {.isBare = true, .more = twoDice, .from = 2});
    PlayUntil(28);
    // The same value as in the test above, where no response is changed.
    EXPECT_EQ(Trainings::StepNo(-1), 3);
}

TEST_F(TrainingStepsTest, StoppingTheTutorialDuringAnExplanationContinuesTheGame) {
    ComeBack(15);
    PlayUntil(21);
    EXPECT_EQ(driver->GetEngine().GetClock().TimeScale(), 0);
    EXPECT_EQ(Trainings::Find(-1)->CurrentScore(), 0);

    // The clock stands still and the score is 0 at this point. After the event, the score must
    // reach 250, which is STRENGTH, so the interrupted roll still counts.
    game::model::RaiseEvent<game::model::StopTutorialEventData>();
    Until([] { return Trainings::Find(-1)->CurrentScore() == 250; });
    driver->Wait(2);
    Picture("stopped");
    EXPECT_FALSE(driver->Sees("GuildMaster/Says/Bubble"));
    EXPECT_FALSE(driver->Sees("TrainingPanel/Dark/Area"));
    EXPECT_TRUE(CanTap("BottomMenu/Home"));
    driver->Tap("Play/Roll");
    Until([] { return Trainings::StepNo(-1) == 3; });
}

TEST_F(TrainingStepsTest, SecondGoalIsReachedAfterTheLastRoll) {
    ComeBack(72);
    PlayUntil(119);
    const Trainings::Training training = Trainings::Find(-2);
    EXPECT_LT(training->CurrentScore(), 20000) << "players would see no reason to roll on";
    // Waits for the displayed score, which is kept apart from the current one and tells what the
    // player sees.
    Until([&] { return training->displayedScore == 20000; });
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("ScoringUser/Pop/Avatar"));
    EXPECT_EQ(Step(), 119) << "the next message would cover the attack's points";
    PlayUntil(120);
}

class PointsPerRollTest : public Newcomer, public testing::WithParamInterface<std::int64_t> {
protected:
    // Uses the server's response style 0 and passes the parameter on as the training's strength.
    PointsPerRollTest() : Newcomer(0, GetParam()) {}
};

TEST_P(PointsPerRollTest, BothGoalsAreReachedAfterTheLastRoll) {
    ComeBack(15);
    PlayUntil(60);
    const Trainings::Training training = Trainings::Find(-1);
    const std::int64_t before = training->displayedScore;
    Until([&] { return training->displayedScore != before; });
    // The first visible change must already contain the whole last roll: 2 more points for
    // parameter 1, and 5000 more for 2500.
    EXPECT_EQ(training->displayedScore, before + 2 * GetParam()) << "the last roll is counted first";
    PlayUntil(61);
    EXPECT_GE(training->displayedScore, 2000);
    PlayUntil(120);
    EXPECT_GE(Trainings::Find(-2)->displayedScore, 20000);
    // The count is 12 for both parameters, so the number of points doesn't change the length of
    // the training.
    EXPECT_EQ(Trainings::StepNo(-2), 12);
}

// The default is 250, so these values are far below and far above it.
INSTANTIATE_TEST_SUITE_P(Extreme, PointsPerRollTest, testing::Values(1, 2500));

}  // namespace
}  // namespace client
