/*
 * Plays the first training to its goal on a simulated device that talks to a test server, and
 * checks the score, step number and level along the way. The constructor brings the game into the
 * training camp, and the test then repeats one cycle: roll, handle the panel that some rolls open,
 * compare the score. Roll() returns once the server has been asked, not once the points are shown,
 * so ScoreShown() lets four seconds pass before it reads the text.
 */
#include "client/training/TrainingPanel.h"

#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/training/GuildMasterMessageAnimation.h"
#include "client/training/TrainingPictures.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Root;

/// In the trainings, as a tutorial opens them.
class TrainingPanelTest : public GameOnDevice {
protected:
    TrainingPanelTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {
        Start();
        EnterHome();
        ShowTrainingCamp();
        // Waiting for the name of person -11 makes sure that this person can be looked up before
        // the trainings are created.
        Until([] { return FindPerson(-11).name != ""; });
        Trainings::Create();
    }

    static bool Shown(PanelType panel) { return PanelsManager::GetShowedPanel<GamePanel>(panel) != nullptr; }
    // The panel must be showing, as the pointer is dereferenced without a check.
    static TrainingPanel& Panel() {
        return *PanelsManager::GetShowedPanel<TrainingPanel>(PanelType::TrainingPanel);
    }

    TrainingData& Enter(std::int64_t id) {
        PanelsManager::Show(PanelType::TrainingPanel, TrainingPanelConfig{id});
        Until([] { return Shown(PanelType::TrainingPanel); });
        driver->Wait(0.5f);
        return *Trainings::Find(id);
    }
    /// Lets the server's time and the game's pass side by side.
    void Live(float seconds) {
        for (float passed = 0; passed < seconds; passed += engine::Driver::FRAME_SECONDS) {
            driver->Step();
            // Frames alone would pass faster than real time, so a short sleep leaves time for
            // answers from outside the game's thread.
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    }
    std::size_t Rolls() { return std::ranges::count(server.Tasks(), "logged/battle/tutorial"); }
    void Await(const std::function<bool()>& condition) { Until(condition, engine::Driver::FRAME_SECONDS); }
    /// Until the server has been asked for another roll.
    void Roll() {
        const std::size_t before = Rolls();
        // The condition taps as well as checks: it taps again until a tap has raised the number of
        // requests above the one counted before.
        Await([&] {
            driver->Tap("Play/Roll");
            return Rolls() > before;
        });
    }
    void StrikeCritically() {
        Await([] { return Shown(PanelType::CritAttack); });
        Live(1);
        driver->Tap("Spots/High");
        Live(4);
        driver->Tap("Buttons/Collect");
    }
    void CelebrateLevel() {
        Await([] { return Shown(PanelType::LevelUp); });
        Live(3);
        driver->Tap("Content/Collect");
        Live(2);
        // Experience counts in the guild, too.
        if (Shown(PanelType::GuildRankingPositionChangedPanel)) driver->Tap("Content/Ok");
    }
    /// As soon as nothing moves any more.
    std::string ScoreShown() {
        Live(4);
        return driver->Text("Score/Own/Score");
    }
};

TEST_F(TrainingPanelTest, TheFirstTrainingIsPlayedToItsGoal) {
    const TrainingData& training = Enter(-1);
    const std::int32_t level = GameServices::Data(&Root::player, &game::model::Player::level);
    // These are totals, not gains: the second roll adds nothing, while the critical strikes at
    // indices 5 and 9 add 500 each.
    const std::int64_t scores[] = {250, 250, 500, 750, 750, 1250, 1250, 1500, 1500, 2000};
    for (int i = 0; i < 10; ++i) {
        SCOPED_TRACE("roll " + std::to_string(i + 1));
        EXPECT_FALSE(Trainings::AchievedGoal(-1, true));
        Roll();
        if (i == 5 || i == 9) StrikeCritically();
        if (i == 8) {
            CelebrateLevel();
            EXPECT_EQ(Rolls(), 9U);
        }
        EXPECT_EQ(ScoreShown(), std::to_string(scores[i]));
        // The step number is one ahead of the rolls made: 2 after the first, 11 after the tenth.
        EXPECT_EQ(training.stepNo, i + 2);
    }
    EXPECT_TRUE(Trainings::AchievedGoal(-1, true));
    EXPECT_EQ(GameServices::Data(&Root::player, &game::model::Player::level), level + 1);
    EXPECT_EQ(driver->Text("TopBar/Bar/Avatar/Level"), std::to_string(level + 1));
    Panel().ChangeGoalActive(true);
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("Goal/Card/Claimed/Check"));
    driver->SavePicture(testing::TempDir() + "training_goal.png");
}

}  // namespace
}  // namespace client
