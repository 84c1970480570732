#include "tests/client/ScreenReader.h"

namespace client {
namespace {

constexpr std::int64_t HOUR = 3600;

/// A player who returns every twelve hours. The game is restarted each time, with the files that it has
/// stored.
class WeeksTest : public ScreenReader {
protected:
    WeeksTest()
        : ScreenReader({.seed = 3, .now = NEW_YEAR, .files = DELIVERY_FOLDER "/server", .guest = WREN}) {}

    /// Numbers that change when there is a new day, flash offer, boss or season.
    struct News {
        std::int64_t day = 0;
        std::int64_t offer = 0;
        std::int64_t boss = 0;
        std::int64_t season = 0;
    };
    News LatestNews() {
        News latest;
        server.With([&](server::World& world) {
            latest.day = world.FindPlayer(WREN)->Number("nj_ts");
            latest.offer = server::Number(server::At(world.FindPlayer(WREN)->own, {"offers", "8", "exp"}));
            latest.season = server::Number(server::At(world.Common(), {"season", "no"}));
            for (const auto& [id, battle] : server::At(world.Common(), {"battle_log"}).Members())
                if (server::IsBossEvent(battle)) latest.boss = std::max(latest.boss, server::Number(id));
        });
        return latest;
    }

    void PassHours(std::int64_t hours) {
        server.With([=](server::World& world) { world.Advance(hours * HOUR); });
        _hours += hours;
    }
    void StartNow() {
        Start();
        driver->MoveWallClock(std::chrono::hours(_hours));
    }
    /// Waits for the home screen, answers its popups and returns their names.
    Panels ComeHome() {
        Until([] { return IsShown(PanelType::Main); });
        return AnswerAll();
    }
    void LookAt(PanelType panel) {
        for (const PanelType next : {panel, PanelType::Main}) {
            PanelsManager::ShowWhenReady(next, {});
            UntilReadable();
        }
    }

    bool IsShopNew() { return driver->Sees("BottomMenu/Shop/New/Badge"); }
    std::string SeasonProgress() { return driver->Text("Notes/Season/Season/Bar"); }
    void EarnSeasonPoints(std::int64_t points) {
        const std::string before = SeasonProgress();
        Happen("seasonpoints", points);
        Until([&] { return SeasonProgress() != before; });
        UntilReadable();
    }

private:
    /// The time at which the driver's clock starts.
    static constexpr std::int64_t NEW_YEAR = 1'767'225'600;

    std::int64_t _hours = 0;
};

TEST_F(WeeksTest, NewThingsAreAnnouncedOnceAndScreensMatchThoseOnANewDevice) {
    constexpr int VISITS = 41;
    // Visit at hours at which no day, boss event or season begins or ends.
    PassHours(4 * 24 + 1);
    StartNow();
    GameServices::LocalData()->seasonInfoShown.Set(0);
    GameServices::LocalData()->seenSeasonEventPopups.Set({});
    News known;
    int bosses = 0;
    int seasons = 0;
    for (int visit = 0; visit < VISITS; ++visit) {
        SCOPED_TRACE("visit " + std::to_string(visit));
        if (visit > 0) {
            Stop();
            PassHours(12);
            StartNow();
        }
        const Panels popups = ComeHome();
        const News latest = LatestNews();
        const News before = std::exchange(known, latest);
        const bool isNewDay = latest.day != before.day;
        const bool isNewOffer = latest.offer != before.offer;
        const bool isNewBoss = latest.boss != before.boss;
        const bool isNewSeason = latest.season != before.season;
        bosses += isNewBoss;
        seasons += isNewSeason;

        EXPECT_EQ(std::ranges::count(popups, "DailyRewards"), isNewDay);
        EXPECT_EQ(std::ranges::count(popups, "FlashOfferPopup"), isNewOffer);
        EXPECT_EQ(std::ranges::count(popups, "EventInfo"), isNewBoss);
        EXPECT_EQ(std::ranges::count(popups, "SeasonStartInfo"), isNewSeason);
        EXPECT_EQ(IsShopNew(), isNewDay);
        LookAt(PanelType::Shop);
        EXPECT_FALSE(IsShopNew());
        if (!isNewSeason) continue;
        // Reach higher tiers in the first season. That must not hide the lower tiers of the second one.
        EarnSeasonPoints(seasons == 1 ? 600 : 120);
        EXPECT_TRUE(SeasonProgress().ends_with("collect!")) << SeasonProgress();
        LookAt(PanelType::SeasonPassPanel);
        EXPECT_FALSE(SeasonProgress().ends_with("collect!")) << SeasonProgress();
    }
    EXPECT_EQ(bosses, 5);
    EXPECT_EQ(seasons, 2);

    // Read the screens twice, because new things are marked until they have been seen.
    ReadScreens();
    const Texts shown = ReadScreens();
    Stop();
    std::filesystem::remove_all(folder.path / "data");
    StartNow();
    ComeHome();
    ReadScreens();
    ExpectSame(shown, ReadScreens());
}

}  // namespace
}  // namespace client
