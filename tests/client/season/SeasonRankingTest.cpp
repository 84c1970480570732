/*
 * Plays through the guild ranking and the player ranking of a season on a simulated device and
 * checks what the player sees. The fixture's helpers read the rows of a list from the scene and
 * condense them into a short string, so that a whole list can be compared in one expectation. A
 * test changes the state with taps, with SimulateUpdate or with events at the server, then waits
 * until the screen or the local data has followed before it checks further. The mark for seen
 * rewards in the local data links the player ranking tests: it separates the first look in a
 * season from later ones.
 */
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/SeasonLookup.h"
#include "client/season/ranking/PlayerSeasonRankingSlot.h"
#include "client/season/ranking/SeasonRankingSlot.h"
#include "engine/data/Instantiate.h"
#include "game/actions/Gameplay.h"
#include "game/model/League.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Root;

class SeasonRankingTest : public GameOnDevice {
protected:
    SeasonRankingTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    template <class TSlot>
    std::vector<TSlot*> Rows(std::string_view list) {
        return driver->Find(list).GetAllInChildren<TSlot>();
    }
    /// Returns the places whose rewards are open.
    template <class TSlot>
    std::string OpenRewards(std::string_view list) {
        // Each open place adds its number and a space, so an open fourth row gives "4 ". An empty
        // string means that no row is open, but also that no row exists, so wait for the rows
        // first.
        std::string places;
        for (const auto* const row : Rows<TSlot>(list)) {
            if (!row->Owner().Find("Rewards/Bubble")->IsActive()) continue;
            places += row->Owner().Find("Place/Number")->template Get<engine::Label>()->Text() + " ";
        }
        return places;
    }
    /// Returns the state of each guild's `DivisionChangeIcon` as a digit.
    std::string DivisionChanges() {
        // The digits follow the order of the rows. With 16 guilds, "2221111111111333" means three
        // promoted, ten staying and three demoted.
        std::string states;
        for (const auto* const row : Rows<SeasonRankingSlot>("Ranking/List"))
            states += std::to_string(row->Owner().Find("Place")->Get<framework::MultiSwitch>()->State());
        return states;
    }
};

TEST_F(SeasonRankingTest, GuildRankingShowsPromotionDemotionAndRewards) {
    Start();
    EnterHome();
    PanelsManager::Show(PanelType::SeasonBattles);
    Until([this] { return driver->Sees("Ranking/List/Content/Row"); });
    driver->Wait(0.5f);
    EXPECT_EQ(DivisionChanges(), "2221111111111333");
    const auto rows = Rows<SeasonRankingSlot>("Ranking/List");
    // The state is compared with a bool: the third row must have state 1 and the others state 0.
    for (std::size_t i = 0; i < rows.size(); ++i)
        EXPECT_EQ(rows[i]->Owner().Get<framework::MultiSwitch>()->State(), i == 2) << i;

    // The second row is opened first so that the tap on the fourth has something to close. The tap
    // after that, on a row which is already open, must close it.
    driver->Tap(*rows[1]->Owner().Find("Prize/Silver"));
    driver->Tap(*rows[3]->Owner().Find("Prize/Usual"));
    EXPECT_EQ(OpenRewards<SeasonRankingSlot>("Ranking/List"), "4 ") << "only one row at a time";
    driver->Tap(*rows[3]->Owner().Find("Prize/Usual"));
    EXPECT_EQ(OpenRewards<SeasonRankingSlot>("Ranking/List"), "");

    // The pair for division 2 holds the number of promoted and then of demoted guilds. With [0, 1]
    // no row has state 2 and just the last of the 16 has state 3.
    SimulateUpdate(
        R"({"setup": {"div_prom": {"2": [0, 1]}}, "static_gamesettings": {"show_season_ranking_rewards": false}})");
    GameServices::Gameplay()->seasonActions.GetLeague();
    Until([this] { return DivisionChanges() == "1111111111111113"; });
    EXPECT_FALSE(driver->Sees("Prize/Silver"));
}

TEST_F(SeasonRankingTest, PlayerRankingIsNewOncePerSeasonEvenIfTheServerRepeatsTheSeason) {
    Start();
    EnterHome();
    auto& isSeen = GameServices::LocalData()->seenSeasonPlayerRankingRewards;
    // A ranking that is missing and one that is empty both count as none.
    const auto hasRanking = [] {
        const auto* const ranking = GameServices::Data(&Root::playersSeasonRanking);
        return ranking && !ranking->Value().empty();
    };
    PanelsManager::Show(PanelType::SeasonPassPanel);
    Until(hasRanking);
    SimulateUpdate(R"({"season": {"no": 7}})");
    WaitFor("Tabs/Ranking");
    EXPECT_FALSE(isSeen.Get());
    driver->Tap("Tabs/Ranking");
    EXPECT_TRUE(isSeen.Get());

    // An open season pass panel requests the ranking when a season ends. The test leaves it first,
    // because otherwise new data could arrive before the check below that the old ranking is gone.
    PanelsManager::Show(PanelType::Main);
    Happen("seasonend");
    Until([&] { return !isSeen.Get(); });
    EXPECT_FALSE(hasRanking()) << "this is still the old season's";
}

TEST_F(SeasonRankingTest, EmptyPlayerRankingIsNotAnnouncedAgainAfterTheFirstVisit) {
    Start();
    EnterHome();
    // The number is kept by value, since the wait below needs the season from before the event.
    const std::int32_t last = CurrentSeason();
    Happen("seasonend");
    Until([last] { return CurrentSeason() != last; });
    // Let the season's popups open first: a panel can't open while another one is loading.
    Settle();
    const auto isAnnounced = [this] { return !driver->FindAll("Season/New/Badge").empty(); };
    EXPECT_TRUE(isAnnounced());

    server.With([](server::World& world) { world.Advance(60); });
    PanelsManager::Show(PanelType::SeasonPassPanel);
    Settle();
    EXPECT_TRUE(driver->FindAll("Tabs/Ranking/New/Badge").empty());
    // The second start shows that the visit to the empty ranking is remembered beyond the running
    // game.
    Start();
    EnterHome();
    Settle();
    EXPECT_FALSE(isAnnounced());

    // A single season point is enough to bring the announcement back, so visiting an empty ranking
    // doesn't silence it for the rest of the season.
    server.With([](server::World& world) {
        world.GiveReward(*world.FindPlayer(WREN), server::Json::Object({{"spass_pts", 1}}));
    });
    Until(isAnnounced);
}

TEST_F(SeasonRankingTest, PlayerRankingOpensTheWinnersRewardsAtTheFirstLook) {
    // The template has to be written before the game starts and is loaded by its file name below.
    // It holds the ranking alone, so the test can switch it on and off without a panel around it.
    Write("ranking.json",
          R"({"template": "widgets/screen", "content": [{"template": "season/players_ranking"}]})");
    Start();
    EnterHome();
    auto* const main = PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main);
    engine::Node& screen = engine::Instantiate(
        *driver->Get<engine::Resources>().Load<engine::Template>("ranking"), main->Owner().Parent());
    const std::string list = "PlayersRanking/List";
    const auto open = [&] { return OpenRewards<PlayerSeasonRankingSlot>(list); };
    const auto showTop = [&] {
        driver->Swipe(list, {0, -1500});
        driver->Wait(2);
    };

    auto& hasSeenRewards = GameServices::LocalData()->seenSeasonPlayerRankingRewards;
    // Showing a ranking without rows must not use up the first look, or the rewards wouldn't open
    // when the rows arrive.
    screen.SetActive(true);
    EXPECT_FALSE(hasSeenRewards.Get()) << "nobody is ranked yet";
    const auto request = [] { GameServices::Gameplay()->seasonActions.GetPlayersSeasonRanking(); };
    request();
    Until([&] { return !Rows<PlayerSeasonRankingSlot>(list).empty(); });
    EXPECT_TRUE(hasSeenRewards.Get());
    EXPECT_LT(Rows<PlayerSeasonRankingSlot>(list).size(), 20u) << "only the rows on screen exist";
    EXPECT_EQ(open(), "1 ");
    EXPECT_TRUE(driver->Sees("Rewards/Bubble"));
    driver->Tap(*driver->Find("Łukasz").Parent()->Find("Prize/Chest"));
    EXPECT_EQ(open(), "4 ");
    SimulateUpdate(R"({"pinfo": {"1101": {"name": "Latecomer"}}})");
    UntilSeen("Latecomer");
    EXPECT_EQ(open(), "4 ") << "profiles that arrive later leave the rewards open";

    // Switching the screen off and on counts as a second look.
    screen.SetActive(false);
    screen.SetActive(true);
    driver->Wait(0.5f);
    const auto isMine = [](const auto* row) {
        return row->Owner().template Get<framework::MultiSwitch>()->State() == 1;
    };
    const auto rows = Rows<PlayerSeasonRankingSlot>(list);
    // The list creates rows just for the visible part, so finding the player's row already shows
    // that the list has scrolled to it.
    const auto mine = std::ranges::find_if(rows, isMine);
    ASSERT_NE(mine, rows.end());
    const float middle = engine::MiddleOnScreen(driver->Find(list)).y;
    EXPECT_NEAR(engine::MiddleOnScreen((*mine)->Owner()).y, middle, 5)
        << "from the second look on, the list starts at the player's place";
    // The list is moved away from the player's place before the request. If the response scrolled
    // it again, the fourth place would be out of sight.
    showTop();
    request();
    UntilAnswered();
    EXPECT_TRUE(driver->Sees("Łukasz")) << "later responses don't scroll the list";
    EXPECT_EQ(open(), "") << "the player has seen the rewards before";

    const auto notices = [this] {
        return std::pair(driver->Sees("PlayersRanking/Blocked"), driver->Sees("PlayersRanking/Unplaced"));
    };
    const auto refresh = [&] {
        driver->Step(3);
        screen.SetActive(false);
        screen.SetActive(true);
        driver->Wait(0.1f);
    };
    EXPECT_EQ(notices(), std::pair(false, false));
    // With ptsrank at 100 the first notice shows. Once pts is 100 too, the second replaces it
    // because the position is 0, so reaching the limit exactly is enough.
    SimulateUpdate(
        R"({"player": {"spass": {"ptsrank": 100}}, "season_rank_pos": {"1001": {"position": 0}}})");
    refresh();
    EXPECT_EQ(notices(), std::pair(true, false));
    SimulateUpdate(R"({"player": {"spass": {"pts": 100}}})");
    refresh();
    EXPECT_EQ(notices(), std::pair(false, true));
}

}  // namespace
}  // namespace client
