/*
 * Tests the boss event on a simulated device with a server in the same process: its ranking, the
 * preview of it, bonuses, dice and the reward. A test changes the server's world through Happen,
 * With or OverrideResponse, lets the client receive the change, and then reads the screen. Several
 * tests are about incomplete data: score updates contain just the players who scored, so the
 * client must tell an empty ranking from one whose fighters haven't arrived yet. The helpers for
 * rows find those that exist at the moment, since the list creates them for visible places.
 */
#include "client/battle/scene/BossEventLocation.h"
#include "client/core/BossEventConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/events/BossEventRankingPanel.h"
#include "client/events/BossEventRankingPreview.h"
#include "framework/core/Format.h"
#include "framework/databinding/Root.h"
#include "game/model/BattleLog.h"
#include "game/model/BossEventActions.h"
#include "game/model/ControlNodes.h"
#include "game/model/Gift.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"
#include "server/Documents.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Root;

class BossEventTest : public GameOnDevice {
protected:
    BossEventTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    std::int64_t Event() {
        return GameServices::Data(&Root::battleLog)
            ->GetCurrentBossEvent(GameServices::GetCurrentTimestamp())
            .value_or(0);
    }
    // Counts the fighters that the client knows, which can be fewer than those on the server.
    std::size_t Fighters() {
        const auto event = GameServices::Data(&Root::battleLog)->GetBattle(Event());
        return event->Actions().GetTeams({}, 0).team1.size();
    }
    // Rows are reused for other places while the list scrolls, so look them up again after each
    // change instead of keeping pointers to them.
    std::vector<BossEventRankingSlot*> Rows() {
        return driver->Find("Ranking/List/Rows").GetAllInChildren<BossEventRankingSlot>();
    }
    /// Returns null if the list doesn't show this place at the moment.
    BossEventRankingSlot* Row(std::int32_t place) {
        const auto rows = Rows();
        const auto row = std::ranges::find(rows, place, &BossEventRankingSlot::Place);
        return row == rows.end() ? nullptr : *row;
    }
    static engine::Node& Part(const BossEventRankingSlot& row, std::string_view path) {
        return *row.Owner().Find(path);
    }
    std::vector<std::int32_t> OpenRewards() {
        std::vector<std::int32_t> places;
        for (const auto* const row : Rows())
            if (Part(*row, "Rewards/Bubble").IsActive()) places.push_back(row->Place());
        return places;
    }
    /// Returns null if there is no reward to collect.
    static std::shared_ptr<game::model::Gift> Reward() {
        const auto* const gifts = GameServices::Data(&Root::gifts);
        return gifts ? gifts->GetFirstHiddenGift(game::model::Gift::Group::EBattle) : nullptr;
    }
};

TEST_F(BossEventTest, RankingListsHundredsOfPlayers) {
    Happen("crowd", 300);
    Start();
    EnterHome();
    PanelsManager::Show(PanelType::BossEventRanking, BossEventRankingPanelConfig{.bossEventId = Event()});
    Until([this] { return driver->Sees("Own/Row/Avatar") && Row(1); });
    driver->Wait(0.5f);
    const std::string first = Part(*Row(1), "Name").GetInChildren<engine::Label>()->Text();
    EXPECT_EQ(driver->Text("Own/Row/Name"), "Wren");
    EXPECT_LT(Rows().size(), 20u) << "only the visible rows";

    driver->Tap(Part(*Row(1), "Prize/Chest"));
    driver->Tap(Part(*Row(3), "Prize/Chest"));
    EXPECT_EQ(OpenRewards(), std::vector{3}) << "one at a time";
    // The hunt changes scores while the bubble is open, so the list refreshes under it.
    Happen("hunt");
    driver->Wait(0.5f);
    EXPECT_EQ(OpenRewards(), std::vector{3}) << "updates don't close it";
    driver->SavePicture(testing::TempDir() + "boss_ranking.png");

    // The exact number of swipes doesn't matter as long as the end is reached, which the row of
    // the last place proves.
    for (int i = 0; i < 60; ++i) driver->Swipe("Ranking/List", {0, 500});
    driver->Wait(2);
    const std::size_t last = Fighters();
    EXPECT_GT(last, 290u);
    ASSERT_TRUE(Row(static_cast<int>(last)));
    // A row that is reused for another place must not keep the bubble that was opened for place 3.
    EXPECT_TRUE(OpenRewards().empty()) << "the row shows another place";
    for (int i = 0; i < 60; ++i) driver->Swipe("Ranking/List", {0, -500});
    driver->Wait(2);
    ASSERT_TRUE(Row(1));
    EXPECT_EQ(Part(*Row(1), "Name").GetInChildren<engine::Label>()->Text(), first);

    EXPECT_TRUE(driver->Sees("Way/On/Fight"));
    Happen("bossend");
    Until([this] { return !driver->Sees("Way/On/Fight"); });
    EXPECT_TRUE(Row(1)) << "it can still be read";
    driver->SavePicture(testing::TempDir() + "boss_ranking_over.png");
}

TEST_F(BossEventTest, NewFightersInTheOpenRankingGetTheirLevels) {
    constexpr const char* PROFILE = "logged/player/getprofile";
    constexpr std::int64_t GONE = 7001;
    // A million points lift a fighter to the top, where the row is visible and its profile is
    // requested.
    const auto strike = [this](std::int64_t who) {
        server.With([this, who](server::World& world) { world.AddScore(Event(), 0, who, 1'000'000); });
    };
    Start();
    EnterHome();
    // A player who no longer exists on the server.
    strike(GONE);
    PanelsManager::Show(PanelType::BossEventRanking, BossEventRankingPanelConfig{.bossEventId = Event()});
    // The row of the missing player must be on show and its request answered before newcomers are
    // added. The refused profile must neither raise an alert nor stop later requests.
    Until([this] { return driver->Sees("Own/Row/Avatar") && Row(1) && Row(1)->FighterId() == GONE; });
    UntilAnswered();

    std::vector<std::int64_t> newcomers;
    server.With([&](server::World& world) {
        // Level 0 means that the client has no profile yet, so these members' levels have to be
        // requested.
        for (const auto& [id, person] : server::At(world.Common(), {"guilds", "13", "members"}).Members())
            if (newcomers.size() < 3 && FindPerson(std::stoll(id)).level == 0)
                newcomers.push_back(std::stoll(id));
    });
    ASSERT_EQ(newcomers.size(), 3u);
    for (const std::int64_t who : newcomers) strike(who);
    for (std::int32_t place = 1; place <= 3; ++place)
        Until([&] { return !Part(*Row(place), "Avatar/Level/Label").Get<engine::Label>()->Text().empty(); });
    EXPECT_FALSE(driver->Sees("Alert"));

    // If many players join at once, only the profiles of the visible ones are requested, and each only once.
    Happen("crowd", 300);
    Until([this] { return Fighters() > 200; });
    // Two strikes give 2,000,000 points, twice what one strike gave the others, so this fighter
    // takes the first place.
    for (int i = 0; i < 2; ++i) strike(GONE + 1);
    Until([&] { return Row(1)->FighterId() == GONE + 1; });
    UntilAnswered();
    const std::size_t asked = Sent(PROFILE);
    EXPECT_LT(asked, 30u);
    // Another score for the same missing player refreshes the list, and the count must stay the
    // same although no profile was ever received.
    strike(GONE + 1);
    driver->Wait(0.5f);
    UntilAnswered();
    EXPECT_EQ(Sent(PROFILE), asked);
}

TEST_F(BossEventTest, RankingIsNotReportedEmptyBeforeFightersArrive) {
    constexpr const char* BOSS = "logged/battle/getbattle";
    // The login may leave out the battles. The home screen's request for the boss event is refused.
    server.OverrideResponse("logged/player/init", {.more = server::Nested({"battle_log", "del"}, 1)});
    server.OverrideResponse(BOSS, {.error = "not now"});
    Start();
    EnterHome();
    // The refusal must have arrived before the override is replaced, or the home screen's request
    // might be held as well.
    UntilAnswered();
    // From here on the request stays open, so the client can't know whether its fighters are
    // complete.
    server.OverrideResponse(BOSS, {.isHeld = true, .times = server::GameServer::ALWAYS});
    const std::int64_t event = Event();
    PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = event});
    Until([this] { return driver->Sees("BossEvent/Content/Standing"); });
    // Score updates only contain players who have just scored.
    Happen("hunt");
    Until([this] { return Fighters() > 0; });
    driver->Wait(0.5f);
    // The hunt brought some fighters, but a rank counted among them alone would be wrong, so the
    // place stays blank.
    EXPECT_EQ(driver->Text("Standing/Place"), "");
    driver->Tap("Standing/Ranking");
    Until([this] { return driver->Sees("BossEventRanking/Content/Waiting"); });
    EXPECT_FALSE(driver->Sees("Ranking/Nobody"));
    EXPECT_FALSE(driver->Sees("Own/Nothing"));
    // Releases the held responses, which bring the complete list, and the same screens now fill
    // in.
    server.RespondNormally();
    Until([this] { return driver->Sees("Own/Row/Avatar") && Row(1); });
    Until([this] { return !driver->Sees("BossEventRanking/Content/Waiting"); });
    driver->PressBack();
    Until([this] { return driver->Text("Standing/Place") == "Rank 18"; });
}

TEST_F(BossEventTest, BossAppearsWhenItsFileCanBeDownloaded) {
    // Without retries, the failed download ends at once and the test can see the state after the
    // failure.
    Write("Vorlith/AssetsConfig.json", R"({"asset": "AssetsConfig", "_downloadingRetries": 0})");
    Start();
    EnterHome();
    server.FailHttp("/assets/", {.status = 504});
    PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = Event()});
    WaitFor(PanelType::BossEvent);
    // Once loading has ended, the missing instance below means a failure and not a delay.
    Until([] { return !GameServices::GetService<framework::AssetsLoader>()->IsLoading(); });
    const auto& place = driver->Find<BossEventLocationLoader>("Battle/Place");
    EXPECT_FALSE(place.ItemInstance());
    EXPECT_TRUE(driver->Sees("Scene/Loading"));
    server.RespondNormally();
    Until([&] { return place.ItemInstance() != nullptr; }, 0.05f);
    EXPECT_FALSE(driver->Sees("Scene/Loading"));
}

TEST_F(BossEventTest, ResponseWithoutFightersMeansAnEmptyRanking) {
    // The login leaves out the battles, and the responses to requests for the event contain no fighters. The
    // home screen requests the event, too.
    server.OverrideResponse("logged/player/init", {.more = server::Nested({"battle_log", "del"}, 1)});
    server.OverrideResponse("logged/battle/getbattle", {.isBare = true, .times = server::GameServer::ALWAYS});
    Start();
    EnterHome();
    Until([this] { return driver->Sees("Boss/Call"); });
    PanelsManager::Show(PanelType::BossEventRanking, BossEventRankingPanelConfig{.bossEventId = Event()});
    Until([this] { return driver->Sees("Ranking/Nobody") && driver->Sees("Own/Nothing"); });
    EXPECT_FALSE(driver->Sees("BossEventRanking/Content/Waiting"));
}

TEST_F(BossEventTest, ResponseWithoutFightersMeansThatUpdatesHaveContainedThemAll) {
    constexpr const char* BOSS = "logged/battle/getbattle";
    server.OverrideResponse("logged/player/init", {.more = server::Nested({"battle_log", "del"}, 1)});
    // Held and bare together: the updates of the hunt arrive before the response that contains no
    // fighters. That response then has to complete the list and not empty it, and the home screen
    // can show the event.
    server.OverrideResponse(BOSS, {.isHeld = true, .isBare = true});
    Start();
    Until([&] { return Sent(BOSS) > 0; });
    Happen("hunt");
    Until([this] { return Fighters() > 0; });
    server.RespondNormally();
    Until([this] { return driver->Sees("Boss/Call"); });
}

TEST_F(BossEventTest, OwnRollChangesTheRankingAfterTheDiceHaveStopped) {
    screen = {1080, 2340};
    Start();
    EnterHome();
    // Reads the fighters in the order of the ranking, best first, so that place n is at index n -
    // 1.
    const auto fighters = [this] {
        const auto event = GameServices::Data(&Root::battleLog)->GetBattle(Event());
        return event->GetActions<game::model::BossEventActions>()->GetFighters(0, 0);
    };
    const auto score = [&](std::int64_t id) {
        for (const auto& fighter : fighters())
            if (ValueOf(fighter->id) == id) return ValueOf(fighter->score);
        return std::int64_t{0};
    };
    driver->Wait(0.5f);
    driver->SavePicture(testing::TempDir() + "boss_entrance.png");
    driver->Tap("Bosses/Boss");
    Until([this] { return driver->Sees("Standing/Preview/Second/Avatar"); });
    ASSERT_EQ(driver->Text("Standing/Place"), "Rank 18");
    // Put the player one point behind the next place.
    const std::int64_t missing = ValueOf(fighters().at(16)->score) - score(WREN) - 1;
    const std::int64_t mate = ValueOf(fighters().at(18)->id);
    server.With([&](server::World& world) {
        world.AddScore(Event(), 0, WREN, missing);
        // Fixes the next roll, so the test doesn't depend on luck.
        world.luck.dice.push_back({1, 1, 1});
    });
    driver->Wait(3);
    driver->SavePicture(testing::TempDir() + "boss_event.png");

    const std::int64_t before = score(WREN);
    driver->Tap("Dice/Roll");
    Until([&] { return score(WREN) > before; });
    EXPECT_EQ(driver->Text("Standing/Place"), "Rank 18") << "the dice are still rolling";
    // Someone else's point makes the ranking refresh in the middle of the roll.
    const std::int64_t matesScore = score(mate);
    server.With([&](server::World& world) { world.AddScore(Event(), 0, mate, 1); });
    Until([&] { return score(mate) > matesScore; });
    driver->Step(2);
    EXPECT_EQ(driver->Text("Standing/Place"), "Rank 18") << "others' points don't reveal the player's";
    Until([this] { return driver->Text("Standing/Place") != "Rank 18"; });
    // Works out the expected rank from the data, because the score of the roll decides how many
    // places are gained. A player at index 15 gives Rank 16.
    const auto place = [&] {
        const auto all = fighters();
        const auto me = std::ranges::find(all, WREN, [](const auto& f) { return ValueOf(f->id); });
        return "Rank " + std::to_string(me - all.begin() + 1);
    };
    const std::string reached = place();
    EXPECT_EQ(driver->Text("Standing/Place"), reached);
    driver->SavePicture(testing::TempDir() + "boss_event_rolled.png");

    // Enough to put the mate ahead of the player, so the rank changes without a roll of one's own.
    server.With([&](server::World& world) { world.AddScore(Event(), 0, mate, 100'000); });
    Until([&] { return driver->Text("Standing/Place") != reached; });
    EXPECT_EQ(driver->Text("Standing/Place"), place()) << "others' points are shown at once";

    GameServices::LocalData()->preferredLanguage.Set("de");
    driver->Wait(2);
    driver->SavePicture(testing::TempDir() + "boss_event_de.png");
    Happen("bossend");
    Until([this] { return !driver->Sees("Dice/Roll"); });
    // Waits so that a button that came back later would be noticed, and the heroes have time to
    // change their expression.
    driver->Wait(3);
    EXPECT_FALSE(driver->Sees("Dice/Roll"));
    const auto face = [](std::int64_t fighter) {
        auto* const hero = GameServices::GetService<IBattleHeroesProvider>()->GetHero(fighter, true);
        return hero->Owner().GetInChildren<HeroRenderer>()->Animator()->CurrentState("Emotion");
    };
    EXPECT_EQ(face(mate), engine::NameHash("Happy")) << "the best fighters celebrate";
    EXPECT_EQ(face(WREN), engine::NameHash("Normal"));
    driver->SavePicture(testing::TempDir() + "boss_event_over.png");
}

TEST_F(BossEventTest, AttackBonusesAddUp) {
    Start();
    EnterHome();
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const std::string event = std::to_string(Event());
    // The streak is given to the player alone and is valid for 500 seconds, which has to outlast
    // the checks.
    server.With([&](server::World& world) {
        world.Change(world.Enter(WREN),
                     server::Json::Parse(framework::SafeFormat(
                         R"({{"boss_event_streak": {{"{0}": {{"multiplier": 3, "expts": {1}}}}}}})", event,
                         now + 500)));
    });
    // Changes the end of the event and the skirmish bonus, waits until the client knows both, and
    // reads the label in a newly opened panel. It leaves for the home screen, so each call starts
    // from the same state. The skirmish bonus is a factor: 1.25 means 25%, which counts only in
    // the last half hour.
    const auto bonus = [&](std::int64_t secondsLeft, float skirmish) {
        const std::string change = framework::SafeFormat(
            R"({{"setup": {{"skirmishbon": {0}}}, "battle_log": {{"{1}": {{"endts": {2}}}}}}})", skirmish,
            event, now + secondsLeft);
        // The panel requests the event from the server, so it must be changed there.
        server.With([&](server::World& world) {
            world.Change(server::Json::Parse(change), server::World::Everybody);
        });
        Until([&] {
            const auto battle = GameServices::Data(&Root::battleLog)->GetBattle(Event());
            return ValueOf(battle->endTimestamp) == now + secondsLeft &&
                   ValueOf(GameServices::Data(&Root::setup)->skirmishBon) == skirmish;
        });
        PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = Event()});
        Until([this] { return driver->Sees("Result/Bonus/Face/Label"); });
        const std::string shown = driver->Text("Result/Bonus/Face/Label");
        driver->Tap("BottomMenu/Home");
        driver->Wait(0.5f);
        return shown;
    };
    // The mount adds 10%, the streak 3%, and the last half hour 25% or 20%.
    EXPECT_EQ(bonus(7200, 1.25f), "+13%");
    // 900 seconds are a quarter of an hour: 10 + 3 + 25 = 38.
    EXPECT_EQ(bonus(900, 1.25f), "+38%");
    // 1.2 has no exact binary form, unlike 1.25, so careless rounding could give a neighbour of
    // 33.
    EXPECT_EQ(bonus(900, 1.2f), "+33%") << "no rounding error";

    // The last half hour begins while the screen shows the result of a roll.
    server.With([&](server::World& world) {
        world.Change(
            server::Nested({"battle_log", event, "endts"}, GameServices::GetCurrentTimestamp() + 1820),
            server::World::Everybody);
        world.luck.dice.push_back({1, 1, 2});
    });
    PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = Event()});
    Until([this] { return driver->Text("Result/Bonus/Face/Label") == "+13%"; });
    driver->Tap("Dice/Roll");
    UntilSeen("Result/Plate");
    UntilSeen("Result/Bonus/Face/Label");
    // 10 for the mount, 4 for the raised streak and 20 from the factor 1.2 that was set last make
    // 34.
    EXPECT_EQ(driver->Text("Result/Bonus/Face/Label"), "+34%") << "the roll has raised the streak";
}

TEST_F(BossEventTest, RewardOpensOnTheHomeScreenAndIsCollectedOnce) {
    Start();
    EnterHome();
    Happen("bossend");
    Until([] { return Reward() != nullptr; });
    // Another panel is loading when the popup is due.
    PanelsManager::Show(PanelType::Settings);
    Until([this] { return driver->Sees("BossEventReward/Content/Collect"); });
    driver->Wait(1);
    EXPECT_EQ(driver->Text("Stage/Ribbon/Rank"), "Rank 18");
    driver->SavePicture(testing::TempDir() + "boss_reward.png");
    driver->Tap("BossEventReward/Content/Collect");
    // The gift is gone once it is collected; the wait after it would reveal a popup that opens a
    // second time.
    Until([] { return !Reward(); });
    driver->Wait(2);
    EXPECT_FALSE(driver->Sees("BossEventReward"));
}

TEST_F(BossEventTest, ThePreviewShowsThePlayersNeighbours) {
    Start();
    EnterHome();
    struct Case {
        int fighters;
        int place;
        /// The places in the preview, from the best to the worst.
        std::vector<std::string> shown;
    };
    // Up to four places are shown: one better neighbour, the player and two worse ones. At the
    // ends this window is shifted instead of cut: place 1 of 10 would give 0 to 3 and becomes 1 to
    // 4, place 9 would give 8 to 11 and becomes 7 to 10. Shorter rankings are shown whole.
    const std::vector<Case> cases{{10, 1, {"1", "2", "3", "4"}},
                                  {10, 6, {"5", "6", "7", "8"}},
                                  {10, 9, {"7", "8", "9", "10"}},
                                  {10, 10, {"7", "8", "9", "10"}},
                                  {1, 1, {"1"}},
                                  {2, 2, {"1", "2"}},
                                  {3, 2, {"1", "2", "3"}}};
    PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = Event()});
    Until([this] { return driver->Sees("Standing/Preview"); });
    auto& shown = driver->Find<BossEventRankingPreview>("Standing/Preview");
    for (const auto& [fighters, place, expected] : cases) {
        for (const bool hasEqualScores : {false, true}) {
            SCOPED_TRACE(std::to_string(place) + " of " + std::to_string(fighters));
            std::string list;
            // Scores fall from 999, so fighter i is at place i, and the player is put in at the
            // tested place. With equal scores all have 7.
            for (int i = 1; i <= fighters; ++i)
                list += (i > 1 ? ", " : "") +
                        framework::SafeFormat(R"({{"id": {0}, "sc": {1}, "ow": 1, "tm": 1}})",
                                              i == place ? WREN : 5000 + i, hasEqualScores ? 7 : 1000 - i);
            const auto battle = framework::ReadTree<game::model::Battle>(
                R"({"typ": "event", "fighters": {"0": [)" + list + "]}}", "a boss event");
            shown.Refresh(battle.get(), 0, true);
            // Places are laid out from right to left, best on the right, so sorting by the negated
            // position gives the order from best to worst.
            std::vector<std::pair<float, std::string>> slots;
            for (const auto* const slot : shown.Owner().GetAllInChildren<BossEventRankingPreviewSlot>())
                slots.emplace_back(-slot->Owner().AnchoredPosition().x,
                                   slot->Owner().Find("Place/Number")->Get<engine::Label>()->Text());
            std::ranges::sort(slots);
            EXPECT_EQ(slots.size(), expected.size());
            for (std::size_t i = 1; i < slots.size(); ++i)
                EXPECT_GT(slots[i].first, slots[i - 1].first) << "no slot covers another";
            // Equal scores don't determine who is at which place, so just the number of slots and
            // their positions are checked for them.
            if (hasEqualScores) continue;
            for (std::size_t i = 0; i < std::min(slots.size(), expected.size()); ++i)
                EXPECT_EQ(slots[i].second, expected[i]);
        }
    }
}

}  // namespace
}  // namespace client
