#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "game/model/BattleLog.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/OtherPlayersGame.h"

namespace client {
namespace {

namespace fs = std::filesystem;

constexpr std::int64_t MIRA = 1002;

class BossHunt : public GameOnDevice {
protected:
    BossHunt() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    void OpenBossEvent() {
        EnterHome();
        driver->Wait(0.5f);
        driver->Tap("Bosses/Boss");
        Until([this] { return driver->Sees("Dice/Roll") && driver->Sees("Standing/Preview/First/Avatar"); });
    }
    std::string Place() { return driver->Text("Standing/Place"); }
};

/// The other player's game. It rolls when it's told to, and always reports the place that it shows.
TEST_F(BossHunt, DISABLED_OtherPlayerInSecondProcess) {
    const Board board = Board::OfParentProcess();
    engine::log::SetEcho(false);
    Write("settings/game.json", *engine::ReadFile(board.Folder() / "settings"));
    Start();
    GameServices::LocalData()->token.Set(*engine::ReadFile(board.Folder() / "token"));
    OpenBossEvent();
    std::string reported;
    const auto play = [&] {
        if (const std::string place = Place(); place != reported) {
            board.Post(place);
            if (!reported.empty()) board.Remove(reported);
            reported = place;
        }
        if (board.Remove("roll")) driver->Tap("Dice/Roll");
        return board.Has("end");
    };
    // Run slowly, so that the dice are still rolling when the first game receives the result.
    Until(play, 0.004f);
}

TEST_F(BossHunt, OthersPointsAreShownAtOnceAndOwnOnesAfterTheDice) {
    const Board board(folder.path / "board");
    fs::copy_file(folder.path / "settings/game.json", board.Folder() / "settings");
    Start();
    OpenBossEvent();
    const auto& log = *GameServices::Data(&game::model::Root::battleLog);
    const std::int64_t event = log.GetCurrentBossEvent(GameServices::GetCurrentTimestamp()).value_or(0);
    server.With([&](server::World& world) {
        // Both players lead the ranking. They are one point apart, and each roll is worth more than that.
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
    OtherPlayersGame other(board, "BossHunt.DISABLED_OtherPlayerInSecondProcess");
    Until([&] { return board.Has("Rank 1") && Place() == "Rank 2"; });

    driver->Tap("Dice/Roll");
    // Time passes slowly here, so these dice are still rolling even on a busy machine.
    Until([&] { return board.Has("Rank 2"); }, 0.001f);
    EXPECT_EQ(Place(), "Rank 2") << "the player's own dice are still rolling";
    Until([&] { return Place() == "Rank 1"; });
    EXPECT_EQ(driver->Text("Streak/Face/Value"), "+5%") << "it had been 4";

    board.Post("roll");
    Until([&] { return Place() == "Rank 2"; });
    EXPECT_TRUE(board.Has("Rank 2")) << "the other player's dice are still rolling";
    Until([&] { return board.Has("Rank 1"); });
    board.Post("end");
    EXPECT_TRUE(other.WaitForSuccess());
}

}  // namespace
}  // namespace client
