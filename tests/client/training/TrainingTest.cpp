/*
 * Plays the three trainings of a new player and checks their preview and their list on the home
 * screen. Pass() is the heart of the fixture: it runs one frame and hands the collected time to
 * the server in whole seconds. AdvanceBoth(), Await(), WaitFor() and Roll() are built on it, so
 * game and server stay in step while a test waits. Calls to driver->Step() and driver->Wait()
 * bypass this bookkeeping and are used for short moments. The trainings are shared static state,
 * so a test that needs untouched ones calls Trainings::Create() again.
 */
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/firstplay/InitialTutorial_ServerData.h"
#include "client/training/GuildMasterMessageAnimation.h"
#include "client/training/TrainingPanel.h"
#include "client/training/TrainingPreviewPanel.h"
#include "framework/ui/TutorialManager.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;

/// A new player with the guilds of the first tutorial. The test does what the tutorial's steps would do.
class TrainingTest : public GameOnDevice {
protected:
    // The fixed seed and start time let each run begin from the same state.
    TrainingTest() : GameOnDevice({.seed = 3, .now = 1'800'000'000, .files = DELIVERY_FOLDER "/server"}) {
        Start();
        server.With([](server::World& world) {
            server::Player& newcomer = world.CreatePlayer();
            world.Join(newcomer.id, 18);
            // This comes before LogIn(), so the newcomer already has this tutorial state when
            // logging in.
            world.Change(
                newcomer,
                server::Json::Parse(
                    R"({"tutorial": {"tut_ver": 14, "ret_to_step": 999}, "player": {"dailyreward_tkn": true}})"));
            LogIn(world, newcomer);
        });
        EnterHome();
        InitialTutorial_ServerData::Setup();
        Trainings::Create();
    }

    // Returns null while the panel isn't showing, so the result also serves as a condition.
    template <class TPanel = GamePanel>
    static TPanel* Shown(PanelType panel) {
        return PanelsManager::GetShowedPanel<TPanel>(panel);
    }
    static TrainingPanel& Panel() { return *Shown<TrainingPanel>(PanelType::TrainingPanel); }
    // The default for where is evaluated at the call, so a timeout is reported at the line of the
    // test and not here.
    void WaitFor(PanelType panel, Where where = Where::current()) {
        Await([panel] { return Shown(panel); }, where, engine::EnumName(panel));
        AdvanceBoth(1);
    }
    TrainingData& Enter(std::int64_t id) {
        PanelsManager::Show(PanelType::TrainingPanel, TrainingPanelConfig{id});
        WaitFor(PanelType::TrainingPanel);
        return *Trainings::Find(id);
    }

    /// Runs a frame of the game and keeps the server's clock in step with it.
    void Pass() {
        driver->Step();
        _unshared += engine::Driver::FRAME_SECONDS;
        // The server's clock moves in whole seconds. The remainder is kept to prevent drift: at
        // 1.01 the server advances by 1 and 0.01 stays for the next second.
        if (_unshared >= 1) {
            server.With([](server::World& world) { world.Advance(1); });
            _unshared -= 1;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    /// Moves the clocks of the game and of the server.
    void AdvanceBoth(float seconds) {
        // Whole frames are run, so slightly more time than asked may pass; zero or less runs none.
        for (; seconds > 0; seconds -= engine::Driver::FRAME_SECONDS) Pass();
    }
    void Await(const std::function<bool()>& condition, Where where = Where::current(),
               std::string_view awaited = "this") {
        // The condition is checked before the first frame, so one that already holds costs no
        // time. The limit counts frames and not seconds, so it also works while the game's clock
        // is stopped.
        for (int frames = 0; !condition(); ++frames) {
            if (frames >= 5000) GiveUp(where, "gave up waiting for " + std::string(awaited));
            Pass();
        }
    }
    std::size_t Rolls() { return Sent("logged/battle/tutorial"); }
    /// Rolls the dice as soon as the button allows it.
    void Roll() {
        const std::size_t before = Rolls();
        // Each check taps first and then compares, so the tap is repeated frame by frame until one
        // leads to a request.
        Await([&] {
            driver->Tap("Play/Roll");
            return Rolls() > before;
        });
    }
    void StrikeCritically() {
        WaitFor(PanelType::CritAttack);
        driver->Tap("Spots/High");
        AdvanceBoth(4);
        driver->Tap("Buttons/Collect");
    }
    // Reads the text as it is at this moment; callers let the points arrive first where they need
    // the final score.
    std::string ShownScore() { return driver->Text("Score/Own/Score"); }
    void Save(const std::string& name) {
        driver->SavePicture(testing::TempDir() + "training_" + name + ".png");
    }

private:
    float _unshared = 0;
};

TEST_F(TrainingTest, FirstTrainingIsPlayedToItsGoal) {
    const TrainingData& training = Enter(-1);
    // Totals after each roll. The two jumps of 500, from 750 to 1250 and from 1500 to 2000, come
    // from the critical strikes.
    const std::int64_t scores[] = {250, 250, 500, 750, 750, 1250, 1250, 1500, 1500, 2000};
    for (int i = 0; i < 10; ++i) {
        SCOPED_TRACE("roll " + std::to_string(i + 1));
        EXPECT_FALSE(Trainings::AchievedGoal(-1, true));
        Roll();
        if (i == 5 || i == 9) StrikeCritically();
        if (i == 8) {
            WaitFor(PanelType::LevelUp);
            AdvanceBoth(2);
            driver->Tap("Content/Collect");
            EXPECT_EQ(Rolls(), 9U) << "the new level is shown before the next roll";
        }
        AdvanceBoth(4);
        EXPECT_EQ(ShownScore(), std::to_string(scores[i]));
        EXPECT_EQ(training.stepNo, i + 2);
    }
    EXPECT_TRUE(Trainings::AchievedGoal(-1, true));
    EXPECT_EQ(driver->Text("TopBar/Bar/Avatar/Level"), "2");
    const std::int32_t energy = GameServices::Data(&Root::player, &Player::energy);
    // Only the part before the slash is compared.
    EXPECT_TRUE(driver->Text("TopBar/Bar/Energy").starts_with(std::to_string(energy) + "/"));
    Panel().ChangeGoalActive(true);
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("Claimed/Check"));
    Save("goal");
}

// Leaves the panel at different moments of the first roll and enters it again. Whether the points
// were still on their way or already flying, the training must have 250 points and be at step 2:
// neither lost nor counted twice.
TEST_F(TrainingTest, RollCountsOnceWheneverThePanelIsClosed) {
    // The first roll always brings 250 points.
    constexpr float JUST_ANSWERED = -1;
    const auto isAnswered = [] { return GameServices::Gameplay()->RequestsInProgressCount() == 0; };
    // The number is the time in seconds between the request and leaving the panel. JUST_ANSWERED
    // is a marker and not a time; being negative, it shares the branch for a held response with 0.
    const std::pair<const char*, float> moments[] = {{"before the response", 0},
                                                     {"in the frame after the response", JUST_ANSWERED},
                                                     {"while the dice roll", 1},
                                                     {"while the dice celebrate", 2.2f},
                                                     {"while the points fly", 2.9f}};
    for (const auto& [moment, seconds] : moments) {
        SCOPED_TRACE(moment);
        Trainings::Create();
        const TrainingData& training = Enter(-1);
        // The response must be held before the roll, or it could arrive before the panel is left.
        if (seconds <= 0) server.OverrideResponse("logged/battle/tutorial", {.isHeld = true});
        Roll();
        if (seconds > 0) AdvanceBoth(seconds);
        // Pressing and releasing are separated so that the response can arrive in between. With
        // JUST_ANSWERED the finger is already down when the answer comes, and lifting it leaves
        // the panel right afterwards.
        driver->Press("BottomMenu/Home");
        if (seconds == JUST_ANSWERED) {
            server.RespondNormally();
            Await(isAnswered);
        }
        driver->Release();
        AdvanceBoth(1);
        // For the moment before the response, the answer is let through only now, a second after
        // leaving.
        server.RespondNormally();
        Await(isAnswered);
        AdvanceBoth(2);
        EXPECT_EQ(training.CurrentScore(), 250);
        Enter(-1);
        // The score is read at once and again four seconds later, so an animation that resumes and
        // adds the points a second time would be noticed.
        EXPECT_EQ(ShownScore(), "250");
        EXPECT_EQ(training.stepNo, 2);
        AdvanceBoth(4);
        EXPECT_EQ(ShownScore(), "250");
        driver->Tap("BottomMenu/Home");
        WaitFor(PanelType::Main);
    }
}

TEST_F(TrainingTest, SecondTrainingIsFoughtWithTheGuildMaster) {
    const TrainingData& training = Enter(-2);
    // If the node has no HeroRenderer, the comparison is with null and fails. So this checks both
    // where the guild master stands and that a hero is drawn there.
    EXPECT_EQ(&Panel().GmHero().Owner(), driver->Find("Left2/Hero").GetInChildren<HeroRenderer>()
                                             ? &driver->Find("Left2/Hero")
                                             : nullptr);
    // The server may not know to whom a new player could give something.
    server.OverrideResponse(
        "logged/battle/tutorial",
        {.more = server::Json::Parse(R"({"giftselect": [{"t": 2, "v": 10}, {"t": 1, "v": 50}]})")});
    // The gifts added to the response above are what this roll brings, and they open the gift
    // panel.
    Roll();
    WaitFor(PanelType::GiftSend);
    Save("gift");
    for (const std::int64_t mate : {-3, -2})
        EXPECT_TRUE(driver->Sees(FindPerson(mate).name)) << "members of the training camp can get gifts";
    driver->Tap("First/Card");
    AdvanceBoth(1);
    driver->Tap("First/Send");
    Await([] { return !Shown(PanelType::GiftSend); });

    // Attacks through the panel itself with a fixed number instead of rolling again.
    Panel().Attack(training.team1[1].id, 7900);
    AdvanceBoth(1);
    EXPECT_EQ(ShownScore(), "7900");
    bool hasArrived = false;
    Panel().PlayGiftAnimation([&] { hasArrived = true; });
    for (int i = 0; i < 6; ++i) {
        AdvanceBoth(0.3f);
        Save("present_" + std::to_string(i));
    }
    // The callback writes to a local variable, so the test waits for it before going on.
    Await([&] { return hasArrived; });
    EXPECT_FALSE(driver->Sees("Gift/Flight"));
}

TEST_F(TrainingTest, GuildMasterExplainsWhileTheGameIsPaused) {
    Enter(-1);
    auto& master = *GameServices::GetService<GuildMasterMessageAnimation>();
    master.Show({.tag = "TUTORIAL_4_1", .animate = true, .showDialogueButton = true});
    // Checks the order of the entrance: no text after 1.5 seconds, text after 2, and the arrow
    // after 2.3.
    AdvanceBoth(1.5f);
    EXPECT_FALSE(driver->Sees("Bubble/Text")) << "the guild master runs in first";
    AdvanceBoth(0.5f);
    EXPECT_TRUE(driver->Sees("Bubble/Text"));
    AdvanceBoth(0.3f);
    EXPECT_TRUE(driver->Sees("Next/Bubble/Arrow"));
    const auto size = driver->Find("Says/Bubble").WorldBounds().size;
    // This message isn't animated, so the bubble must have its full size after a single frame.
    master.Show({.tag = "TUTORIAL_4_2", .showDialogueButton = true});
    driver->Step();
    EXPECT_EQ(driver->Find("Says/Bubble").WorldBounds().size, size) << "the bubble doesn't open again";

    engine::Clock& clock = driver->GetEngine().GetClock();
    bool hasPaused = false;
    bool isExplained = false;
    // The first callback runs when the roll reaches its pause, and the second tells whether the
    // roll may go on. The test keeps it paused by leaving isExplained false.
    Panel().Dices().SetupPauseAction(
        [&] {
            hasPaused = true;
            master.Show({.msg = "Look at that!", .showDialogueButton = true});
            Panel().ChangeDarkVisible(true);
            clock.SetTimeScale(0);
        },
        [&] { return isExplained; });
    master.Disable();
    Roll();
    Await([&] { return hasPaused; });
    int bumps = 0;
    // The game's clock stands still here, so these bumps can finish only if they don't depend on
    // its time scale.
    Panel().BumpDices(3, [&] { ++bumps; });
    Panel().BumpPlayButton(2, [&] { ++bumps; });
    // After 1.05 seconds the two bumps of the button are over but the three of the dice are not;
    // after 2.15 seconds both callbacks have run.
    AdvanceBoth(1.05f);
    EXPECT_EQ(bumps, 1) << "the button's two bumps take a second";
    AdvanceBoth(1.1f);
    EXPECT_EQ(bumps, 2);
    EXPECT_TRUE(driver->Sees("Look at that!"));
    // The roll has been sent, but its 250 points must not show before the explanation is over.
    EXPECT_EQ(ShownScore(), "0");
    Save("explained");
    // Both are needed to go on: the condition of the pause must hold and the clock must run again.
    isExplained = true;
    clock.SetTimeScale(1);
    Panel().ChangeDarkVisible(false);
    master.Disable();
    Await([this] { return ShownScore() == "250"; });
}

TEST_F(TrainingTest, LastTrainingIsATimedSkirmish) {
    const TrainingData& training = Enter(-3);
    EXPECT_EQ(driver->Text("Clock/Timer"), "1m 0s");
    AdvanceBoth(2);
    // Nobody scores before StartSkirmish(), so the enemy's score still equals the one on the
    // screen after two seconds.
    EXPECT_EQ(training.EnemyScore(), std::stoll(driver->Text("Score/Other/Score")))
        << "the skirmish hasn't started";
    Panel().StartSkirmish();
    // The hint appears between 9 and 11 seconds after the start if the player doesn't roll, and
    // the next roll hides it.
    AdvanceBoth(9);
    EXPECT_FALSE(driver->Sees("HandHint/Hand"));
    AdvanceBoth(2);
    EXPECT_TRUE(driver->Sees("HandHint/Hand"));
    Save("hint");
    Roll();
    EXPECT_FALSE(driver->Sees("HandHint/Hand"));
    AdvanceBoth(4);
    EXPECT_EQ(ShownScore(), std::to_string(training.CurrentScore()));

    // The skirmish continues while the panel is closed.
    driver->Tap("BottomMenu/Home");
    const std::int64_t before = training.EnemyScore();
    AdvanceBoth(12);
    EXPECT_GT(training.EnemyScore(), before);
    Enter(-3);
    EXPECT_EQ(ShownScore(), std::to_string(training.CurrentScore()));
    // StrikeCritically() alone takes at least five seconds, one after its panel opens and four
    // after the hit. Starting with eight or fewer left puts the strike close to the end.
    Await([&] { return training.skirmish->EndTimestamp() - GameServices::GetCurrentTimestamp() <= 8; });
    Roll();
    StrikeCritically();
    Await([&] { return training.skirmish->HasEnded(); });
    AdvanceBoth(2);
    EXPECT_TRUE(driver->Sees("Victory!"));
    EXPECT_FALSE(driver->Sees("Play/Roll"));
    EXPECT_GT(training.CurrentScore(), training.EnemyScore());
    EXPECT_EQ(ShownScore(), std::to_string(training.CurrentScore()));
    EXPECT_TRUE(Trainings::IsBattleFinished(-3));
    Save("won");
}

TEST_F(TrainingTest, PreviewLeadsToTheCurrentLine) {
    InitialTutorial_ServerData::CreateTrainingData();
    PanelsManager::Show(PanelType::TrainingPreview, TrainingPreviewPanelConfig{-3});
    WaitFor(PanelType::TrainingPreview);
    auto& panel = *Shown<TrainingPreviewPanel>(PanelType::TrainingPreview);
    panel.ScrollUp(2);
    // After two frames the list is still below the last line; the scroll needs about two seconds
    // to reach it.
    driver->Step(2);
    Save("preview_below");
    EXPECT_FALSE(driver->Sees("Almost over!"));
    AdvanceBoth(2.2f);
    panel.Bump(2);
    // Adding twice and removing once must leave the line in a state where it can be tapped.
    panel.AddCanvasToOutpost();
    panel.AddCanvasToOutpost();
    AdvanceBoth(1);
    Save("preview");
    // Look only at the last line. If a response has just set the game's clock back a little, the line before
    // it shows this text, too.
    const char* const ends = "Lines3/Slots/Line/State/Clock/On/Face/Soon";
    EXPECT_EQ(driver->Text(ends), "Almost over!");
    panel.RemoveCanvasToOutpost();
    driver->Step(2);
    driver->Tap(ends);
    WaitFor(PanelType::TrainingPanel);
    EXPECT_EQ(Panel().BattleId(), -3);
}

/// A tutorial that waits on the home screen.
class ToyTutorial final : public framework::Tutorial {
public:
    std::int32_t Version() const override { return 1; }
    std::int32_t InitStep() const override { return 0; }
    std::string Type() const override { return "Toy"; }
    bool IsCompleted() const override { return false; }
    const std::vector<StepPtr>& Steps() const override { return _steps; }

private:
    // The step asks the manager to wait and nothing in it ends that, so the tutorial runs until
    // the test stops it.
    static StepPtr Wait() {
        const auto step = std::make_shared<framework::TutorialStep>();
        step->onStart = [] { GameServices::TutorialManager()->SetShouldWait(true); };
        return step;
    }
    const std::vector<StepPtr> _steps{Wait()};
};

TEST_F(TrainingTest, HomeShowsTheTrainingsWhileATutorialIsRunning) {
    // Remove all battles, as the guilds of the first tutorial have only the trainings.
    server.With([](server::World& world) {
        const server::Json battles = server::At(world.Common(), {"battle_log"});
        for (const auto& [id, battle] : battles.Members())
            world.Change(server::Nested({"battle_log", id, "del"}, 1), server::World::Everybody);
    });
    EXPECT_FALSE(driver->Sees("Trainings/List"));
    GameServices::TutorialManager()->StartTutorial(std::make_shared<ToyTutorial>());
    AdvanceBoth(3);
    Save("home");
    // The skirmish opens its preview first, while the other two slots lead straight into a
    // training.
    const std::pair<const char*, PanelType> ways[] = {{"List/First", PanelType::TrainingPanel},
                                                      {"List/Second", PanelType::TrainingPanel},
                                                      {"List/Skirmish", PanelType::TrainingPreview}};
    for (const auto& [slot, panel] : ways) {
        driver->Tap(slot);
        WaitFor(panel);
        driver->Tap("BottomMenu/Home");
        WaitFor(PanelType::Main);
    }
    Trainings::FinishBattle(-3);
    GameServices::TutorialManager()->StopTutorial();
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Trainings/List"));
}

}  // namespace
}  // namespace client
