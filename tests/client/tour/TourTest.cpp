#include "client/battle/scene/BattleHero.h"
#include "client/core/PanelsManager.h"
#include "framework/assets/AssetsLoader.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Glimpses.h"

namespace client {
namespace {

/// Finds things that flicker on the screen. `Pass` lets no game time go by while the game waits for
/// responses, panels or pictures, so that the result is the same on any machine.
class TourTest : public GameOnDevice {
protected:
    TourTest()
        : GameOnDevice({.seed = 3, .now = 1'800'000'000, .files = DELIVERY_FOLDER "/server", .guest = WREN}) {
        // The server's clock stands still, so each response sets the game's clock back to it. Start 30
        // seconds past the minute, so that this doesn't change the minutes on the screen.
        server.With([](server::World& world) { world.Advance(30); });
        // Half the resolution is drawn much faster, with the same layout.
        screen = {360, 640};
        Start();
        glimpses.emplace(driver->GetEngine(), STAND_INS);
    }

    static bool IsWaiting() {
        const auto* const game = GameServices::Gameplay();
        const auto* const panels = GameServices::GetService<PanelsManager>();
        const auto* const assets = GameServices::GetService<framework::AssetsLoader>();
        return !game || !panels || !assets || game->RequestsInProgressCount() > 0 ||
               panels->IsLoadingPanel() || assets->IsLoading();
    }
    /// Runs frames for this long. No time passes while the game waits for anything.
    void Pass(float seconds) {
        for (float passed = 0; passed < seconds; passed += engine::Driver::FRAME_SECONDS) {
            driver->Step();
            Until([] { return !IsWaiting(); }, 0);
        }
    }
    void Tap(const std::string& target) {
        glimpses->Begin("a tap on " + target);
        driver->Tap(target);
    }
    /// Returns the id of the first fighter in team 1, or 0. Uses `PositionIndex`, because the order of the
    /// figures in the scene doesn't change with that of the fighters.
    std::int64_t FirstFighter() {
        for (const BattleHero* const hero : driver->Find("Battle/Team1").GetAllInChildren<BattleHero>())
            if (hero->FighterId() != 0 && hero->PositionIndex() == 1) return hero->FighterId();
        return 0;
    }

    /// Pictures that stand in for guilds' banners and players' avatars until those have been drawn or loaded.
    const std::set<std::string> STAND_INS{"banner/unknown", "avatars/player"};
    std::optional<engine::Glimpses> glimpses;
};

TEST_F(TourTest, NothingFlickersOnTheWayToABattleAndBack) {
    Until([this] { return driver->Sees("Fight/Go"); });
    Pass(1);
    Tap("Fight/Go");
    Pass(2);
    EXPECT_NE(FirstFighter(), WREN);
    server.With([](server::World& world) { world.luck.dice.push_back({1, 1, 1}); });
    Tap("Dice/Roll");
    Pass(4);
    EXPECT_EQ(FirstFighter(), WREN) << "the roll must bring Wren to the first position";
    glimpses->Begin("the back key");
    driver->PressBack();
    Pass(1);
    for (const std::string& glimpse : glimpses->List()) ADD_FAILURE() << glimpse;
}

}  // namespace
}  // namespace client
