/*
 * Plays a training skirmish with up to a thousand random seeds and checks its length, its final
 * scores and how often points are scored. The fixture writes a small scene template, starts an
 * engine with it and fills in the player and two guilds directly. The test then creates the
 * trainings and advances the behaviour second by second.
 */
#include "client/training/TrainingSkirmishBehaviour.h"

#include "client/core/GameServices.h"
#include "framework/databinding/Root.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Root;

/// Runs a skirmish with the game's services, but without a screen.
class SkirmishTest : public testing::Test {
protected:
    SkirmishTest() {
        std::filesystem::create_directories(folder.path);
        // Must be written before the driver starts and loads "arena" from this folder.
        std::ofstream(folder.path / "arena.json")
            << R"({"VorlithInitialization": {"_gameSettings": "settings/game"}, "TrainingSkirmishBehaviour": {}})";
        driver.emplace(engine::Driver::Config{.dataFolder = folder.path / "data",
                                              .registerTypes = ClientApp::RegisterTypes,
                                              .contentFolders = {folder.path}});
        driver->GetEngine().Provide<platform::IKeyStore>(keys);
        engine::Node& arena =
            engine::Instantiate(driver->Get<engine::Resources>().Load<engine::Template>("arena")->Root());
        behaviour = arena.Get<TrainingSkirmishBehaviour>();
        driver->Step();
        // Ids count down from the first: `guild(-2, 5)` has members -2 to -6.
        const auto guild = [](std::int64_t first, int count) {
            std::string members;
            for (int i = 0; i < count; ++i)
                members += (i > 0 ? ", \"" : "\"") + std::to_string(first - i) + R"(": {"name": "Somebody"})";
            return R"({"members": {)" + members + "}}";
        };
        Root& data = *GameServices::Writable();
        data.player = framework::ReadTree<game::model::Player>(R"({"id": 1001})", "the player");
        data.guilds = framework::ReadTree<game::model::Guilds>(
            R"({"0": )" + guild(-2, 5) + R"(, "-1": )" + guild(-11, 6) + "}", "two guilds");
    }
    // Destroys the scene while the driver and the key store still exist.
    ~SkirmishTest() override { driver->GetScene().DestroyAll(); }

    // Members are destroyed in reverse order, so the driver goes before the key store and the
    // folder it uses.
    const framework::TempFolder folder;
    platform::FileKeyStore keys{folder.path / "key"};
    std::optional<engine::Driver> driver;
    engine::Ref<TrainingSkirmishBehaviour> behaviour;
};

TEST_F(SkirmishTest, ThePlayersGuildAlwaysWinsNarrowly) {
    for (unsigned seed = 0; seed < 1000 && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        // Seeded before `Create`, so that a failing seed can be replayed.
        Trainings::Random().seed(seed);
        Trainings::Create();
        const auto training = Trainings::Find(-3);
        training->skirmish->Start();
        int strikes = 0;
        std::optional<std::int64_t> lastOfEnemy;
        const auto onScored = [&] {
            ++strikes;
            const std::int64_t left =
                training->skirmish->EndTimestamp() - GameServices::GetCurrentTimestamp();
            // Keeps the enemy's score at the first strike in the last 15 seconds. Without such a
            // strike it stays empty, and the comparison below holds trivially.
            if (left < 15 && !lastOfEnemy) lastOfEnemy = training->EnemyScore();
        };
        int seconds = 0;
        for (; !training->skirmish->HasEnded(); ++seconds) {
            // The player may close and reopen the panel at any time.
            behaviour->Setup(training, onScored);
            // Four steps of 0.25 seconds make one second, so the loop counts seconds.
            driver->Step(4, 0.25f);
        }
        EXPECT_EQ(seconds, 60);
        const std::int64_t mine = training->CurrentScore();
        const std::int64_t theirs = training->EnemyScore();
        EXPECT_GE(mine, theirs + 200);
        // With 1000 points for the enemy, the player's guild must have 1200 to 1249.
        EXPECT_LT(mine, theirs * 5 / 4);
        EXPECT_EQ(lastOfEnemy.value_or(theirs), theirs) << "only the player's guild scores in the end";
        EXPECT_GE(strikes, 10);
        EXPECT_LE(strikes, 30) << "the skirmish is played only once";

        // Five more seconds must not change the score.
        driver->Step(20, 0.25f);
        EXPECT_EQ(training->CurrentScore(), mine) << "the skirmish is over";
    }
}

}  // namespace
}  // namespace client
