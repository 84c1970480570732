#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "game/model/BattleLog.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

namespace fs = std::filesystem;

constexpr std::int64_t MIRA = 1002;

/// Where two players' games on one machine meet: each file in this folder says something by its name.
class Board {
public:
    static constexpr const char* VARIABLE = "TWO_PLAYERS_BOARD";

    explicit Board(fs::path folder) : _folder(std::move(folder)) { fs::create_directories(_folder); }

    const fs::path& Folder() const { return _folder; }
    bool Says(const std::string& what) const { return fs::exists(_folder / what); }
    void Say(const std::string& what) const { std::ofstream(_folder / what).flush(); }
    /// False when it wasn't said.
    bool TakeBack(const std::string& what) const { return fs::remove(_folder / what); }

private:
    fs::path _folder;
};

class BossHunt : public GameOnDevice {
protected:
    BossHunt() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    void GoHunting() {
        EnterHome();
        driver->Wait(0.5f);
        driver->Tap("Bosses/Boss");
        Until([this] { return driver->Sees("Dice/Roll") && driver->Sees("Standing/Preview/First/Avatar"); });
    }
    std::string Place() { return driver->Text("Standing/Place"); }
};

/// The other player's game: rolls when it is told to, and always tells which place it shows.
TEST_F(BossHunt, DISABLED_OfTheOther) {
    const Board board(std::getenv(Board::VARIABLE));
    engine::log::SetEcho(false);
    Write("settings/game.json", *engine::ReadFile(board.Folder() / "settings"));
    Start();
    GameServices::LocalData()->token.Set(*engine::ReadFile(board.Folder() / "token"));
    GoHunting();
    std::string told;
    Until([&] {
        if (const std::string place = Place(); place != told) {
            board.Say(place);
            if (!told.empty()) board.TakeBack(told);
            told = place;
        }
        if (board.TakeBack("roll")) driver->Tap("Dice/Roll");
        return board.Says("end");
    });
}

/// Runs as long as this lives.
class OthersGame {
public:
    explicit OthersGame(const Board& board) {
        setenv(Board::VARIABLE, board.Folder().c_str(), 1);
        _process = fork();
        if (_process != 0) return;
        execl("/proc/self/exe", "game", "--gtest_also_run_disabled_tests", "--gtest_brief=1",
              "--gtest_filter=BossHunt.DISABLED_OfTheOther", nullptr);
        _exit(1);
    }
    ~OthersGame() {
        if (_process > 0) Kill();
    }
    OthersGame(const OthersGame&) = delete;
    OthersGame& operator=(const OthersGame&) = delete;

    /// Waits until it has ended by itself.
    bool HasEndedWell() {
        int status = 0;
        const bool isOver = waitpid(std::exchange(_process, 0), &status, 0) > 0;
        return isOver && WIFEXITED(status) && WEXITSTATUS(status) == 0;
    }

private:
    void Kill() const {
        kill(_process, SIGKILL);
        waitpid(_process, nullptr, 0);
    }

    pid_t _process;
};

TEST_F(BossHunt, OthersPointsShowAtOnceAndTheOwnWhenTheDiceHaveShownThem) {
    const Board board(folder.path / "board");
    fs::copy_file(folder.path / "settings/game.json", board.Folder() / "settings");
    Start();
    GoHunting();
    const auto& log = *GameServices::Data(&game::model::Root::battleLog);
    const std::int64_t event = log.GetCurrentBossEvent(GameServices::GetCurrentTimestamp()).value_or(0);
    server.With([&](server::World& world) {
        // Both lead, and each roll is worth more than the one point between them.
        world.AddScore(event, 0, WREN, 200'000);
        const auto score = [&](std::int64_t id) {
            const auto fighters = log.GetBattle(event)->Actions().GetTeams({}, 0).team1;
            const auto fighter =
                std::ranges::find(fighters, id, [](const auto& f) { return ValueOf(f->id); });
            return fighter == fighters.end() ? 0 : ValueOf((*fighter)->score);
        };
        world.AddScore(event, 0, MIRA, 200'001 + score(WREN) - score(MIRA));
        world.luck.dice.assign(2, {1, 1, 1});
        std::ofstream(board.Folder() / "token") << world.Enter(MIRA).token;
    });
    OthersGame other(board);
    Until([&] { return board.Says("Place 1") && Place() == "Place 2"; });

    driver->Tap("Dice/Roll");
    Until([&] { return board.Says("Place 2"); });
    EXPECT_EQ(Place(), "Place 2") << "the own dice still roll";
    Until([&] { return Place() == "Place 1"; });
    EXPECT_EQ(driver->Text("Streak/Face/Value"), "+5%") << "it had been 4";

    board.Say("roll");
    Until([&] { return Place() == "Place 2"; });
    EXPECT_TRUE(board.Says("Place 2")) << "the other one's dice still roll";
    Until([&] { return board.Says("Place 1"); });
    board.Say("end");
    EXPECT_TRUE(other.HasEndedWell());
}

}  // namespace
}  // namespace client
