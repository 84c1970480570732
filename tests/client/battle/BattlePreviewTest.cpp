/*
 * Drives the battle panels of a running game through taps and simulated updates, against a test
 * server whose world the tests can change. The fixture enlarges battle 9001 before the game
 * starts. A test then opens a panel, causes a change and reads texts, counts and visibility from
 * the screen. Data reaches the game either from the server, through server.With and Happen, or
 * directly through SimulateUpdate. Responses and animations take time, so the tests wait for a
 * condition or a fixed time before they check.
 */
#include "client/core/BattleLookup.h"
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/ScrollRect.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Root;
using server::Json;

// Twelve lines make three groups of four in AddLines. The first test names these groups and line
// XII, so it has to change together with this number.
constexpr int LINES = 12;

/// Opens the overview of a whole battle, before and after its end, and the report with the rewards.
class BattlePreviewTest : public GameOnDevice {
protected:
    BattlePreviewTest() {
        // The world has to be complete before Start, so that the game begins with all lines and
        // their points.
        AddLines();
        Start();
        EnterHome();
    }

    /// Gives the battle more lines than a screen can show. Wren owns the third.
    void AddLines() {
        server.With([](server::World& world) {
            const Json known = server::At(world.Common(), {"battle_log", "9001", "fighters"});
            Json lines = Json::Object();
            Json points = Json::List();
            for (int i = 0; i < LINES; ++i) {
                if (i > 4) lines.Set(std::to_string(i), server::At(known, {std::to_string(3 + i % 2)}));
                // The integer division forms the groups: i = 0 to 3 give 1 point, 4 to 7 give 2,
                // and 8 to 11 give 3.
                points.Add(1 + i / 4);
            }
            Json battle = Json::Object({{"linescnt", LINES}, {"fighters", lines}});
            world.Change(Json::Object({{"battle_log", Json::Object({{"9001", battle}})},
                                       {"setup", Json::Object({{"linepoints", points}})}}),
                         server::World::Everybody);
        });
    }
    // The game has to show the home screen, as it does after the constructor or after Leave.
    void Open() {
        driver->Tap("Content/Battle");
        UntilSeen("BattlePreview/Content/Header");
        // Wait for the response, because the game may not have all lines yet.
        UntilAnswered();
        Until([this] { return !driver->Sees("List/Loading"); });
        driver->Wait(0.5f);
    }
    /// Opens the newest report that can be collected.
    void OpenReport() {
        // There has to be a report already, because front() of an empty list is undefined. Tests
        // wait for one after the battle's end or rely on one in the starting world.
        const auto report = GameServices::Data(&Root::gifts)->GetBattleGifts().front();
        PanelsManager::Show(PanelType::BattleSummary, BattleSummaryPanelConfig{report->id});
        UntilSeen("BattleSummary/Window/Content/Claim");
        driver->Wait(0.6f);
    }
    void Leave() {
        driver->Tap("BattlePreview/Back");
        driver->Wait(0.6f);
    }
};

TEST_F(BattlePreviewTest, ScrollsToThePlayersLineOnceAndOpensATappedLine) {
    Open();
    std::size_t lines = 0;
    for (const char* group : {"Lines3/Slots", "Lines2/Slots", "Lines1/Slots"}) {
        EXPECT_EQ(driver->Find(group).ChildCount(), 4);
        lines += static_cast<std::size_t>(driver->Find(group).ChildCount());
    }
    EXPECT_EQ(lines, LINES);
    EXPECT_TRUE(driver->Sees("III"));
    EXPECT_FALSE(driver->Sees("XII"));
    for (const char* const way : {"List/Up", "List/Down"}) EXPECT_FALSE(driver->Sees(way));

    auto& scroll = *driver->Find("List/Scroll").Get<engine::ScrollRect>();
    // A vertical position of 1 is the upper end of the list, where line XII stands. From there the
    // list can only go down.
    scroll.SetNormalizedPosition(1, 1);
    driver->Wait(0.2f);
    EXPECT_TRUE(driver->Sees("XII"));
    EXPECT_TRUE(driver->Sees("List/Down"));
    EXPECT_FALSE(driver->Sees("List/Up"));
    Leave();
    Open();
    // The second opening keeps the position the test left, at the top, instead of scrolling to
    // line III again.
    EXPECT_FALSE(driver->Sees("III"));
    EXPECT_TRUE(driver->Sees("List/Down"));

    const std::string others = driver->FindAll("Line/Others1").front()->Get<engine::Label>()->Text();
    driver->Tap("XII");
    UntilSeen("Score/Own/Score");
    driver->Wait(0.6f);
    EXPECT_EQ(driver->Text("Players/MoreLeft"), others);
    driver->PressBack();
    UntilSeen("BattlePreview/Content/Header");
}

TEST_F(BattlePreviewTest, ScrollsToThePlayersLineEvenIfTheServerOmitsLines) {
    // The game and the server both have to claim 13 lines, or the response that Open waits for
    // could bring back 12. Fighters exist for only 12 of them.
    SimulateUpdate(R"({"battle_log": {"9001": {"linescnt": 13}}})");
    server.With([](server::World& world) {
        world.Change(Json::Parse(R"({"battle_log": {"9001": {"linescnt": 13}}})"), server::World::Everybody);
    });
    Open();
    EXPECT_TRUE(driver->Sees("III"));
    EXPECT_FALSE(driver->Sees("XII"));
}

TEST_F(BattlePreviewTest, EmptyPlacesShowNoFlag) {
    const auto flags = [this] { return driver->FindAll("Marks/Flag").size(); };
    Open();
    // Ordinary lines show more than one flag each, so the exact count at the end really depends on
    // the empty places.
    EXPECT_GT(flags(), LINES);
    Leave();
    Json lines = Json::Object();
    for (int i = 0; i < LINES; ++i) lines.Set(std::to_string(i), Json::Parse(R"([{"id": 1104, "ow": 1}])"));
    const Json battle = Json::Object({{"typ", "guild"}, {"guild1", 11}, {"guild2", 12}, {"fighters", lines}});
    SimulateUpdate(Json::Object({{"battle_log", Json::Object({{"9002", battle}})}}).Write());
    Until([] { return FindBattle(9002) != nullptr; });
    // This has to be set before the panel opens, so that its request can't replace the fighters
    // given above.
    server.OverrideResponse("logged/battle/getbattle", {.isSilent = true});
    PanelsManager::Show(PanelType::BattlePreview, BattlePreviewPanelConfig{.battleId = 9002});
    UntilSeen("BattlePreview/Content/Header");
    EXPECT_EQ(flags(), LINES) << "one on each line";
}

TEST_F(BattlePreviewTest, OpeningAnotherScreenStopsObservingTheBattle) {
    PanelsManager::Show(PanelType::BattlePreview,
                        BattlePreviewPanelConfig{.battleId = 9001, .addObserver = true, .isPreview = true});
    UntilSeen("BattlePreview/Content/Header");
    // This is a reference, so the wait below sees the list itself change and not an old copy.
    const auto& observed = GameServices::LocalData()->observedBattles;
    EXPECT_EQ(observed.size(), 1u);
    PanelsManager::Show(PanelType::Hero);
    Until([&] { return observed.empty(); });
}

TEST_F(BattlePreviewTest, ShowsTheChampionAsSoonAsTheBattleEnds) {
    Open();
    EXPECT_EQ(driver->Text("Champion/Goal/Bar"), "You: 312");
    const std::int64_t end = GameServices::GetCurrentTimestamp() + 3;
    // The game derives the end from the beginning and the number of lines, with 7200 for each
    // line. Twelve lines give 86,400, so a beginning that far before `end` lets the battle finish
    // in 3 seconds.
    const std::string begin = std::to_string(end - LINES * 7200);
    SimulateUpdate(R"({"battle_log": {"9001": {"livets": )" + begin + R"(, "r1": 9, "r2": 4}}})");
    driver->Wait(0.1f);
    while (GameServices::GetCurrentTimestamp() < end) {
        EXPECT_FALSE(driver->Sees("Victory!"));
        driver->Step();
    }
    // The panel may notice the end up to a second late.
    driver->Wait(1.1f);
    EXPECT_TRUE(driver->Sees("Victory!"));
    EXPECT_EQ(driver->Text("Champion/Winner/Name"), "Beatriz");
    EXPECT_EQ(driver->Text("Champion/Score"), "1636");
}

TEST_F(BattlePreviewTest, RequestsTheProfileOfAnUnknownChampionOnce) {
    constexpr std::int64_t STRANGER = 987'654;
    // The value of STRANGER is a constant expression, so the lambda can use it without a capture.
    const auto tell = [](int score) {
        SimulateUpdate(R"({"battle_log": {"9001": {"fighters": {"2": [{"id": )" + std::to_string(STRANGER) +
                       R"(, "sc": )" + std::to_string(score) + R"(, "tm": 0}]}}}})");
    };
    const auto asked = [this] { return Sent("logged/player/getprofile"); };
    Open();
    Happen("battleend");
    UntilSeen("Champion/Winner");
    std::size_t first = 0;
    // Each score is different, so the wait for the text can tell that this very update has
    // arrived.
    for (const int score : {99'001, 99'002, 99'003}) {
        tell(score);
        Until([&] { return driver->Text("Champion/Score") == std::to_string(score); });
        UntilAnswered();
        // Keeps the count from the first update that led to a request. If it is 1 after 99,001, it
        // still has to be 1 after 99,003.
        if (first == 0) first = asked();
    }
    EXPECT_GT(first, 0u);
    EXPECT_EQ(asked(), first);
}

TEST_F(BattlePreviewTest, ChampionWhoIsAlsoTheTankHasTheirGuildsBannerTwice) {
    // The second time, the game has restarted and no longer knows which guild the fighter belongs to.
    for (int start = 0; start < 2; ++start) {
        PanelsManager::Show(PanelType::BattlePreview, BattlePreviewPanelConfig{.battleId = 9001});
        UntilSeen("BattlePreview/Content/Header");
        UntilAnswered();
        // The battle remains over on the server, so the round after the restart doesn't end it
        // again.
        if (start == 0) Happen("battleend");
        UntilSeen("Champion/Winner");
        SimulateUpdate(
            R"({"battle_log": {"9001": {"fighters": {"2": [{"id": 1303, "sc": 99001, "shc": 999, "tm": 0}]}}}})");
        UntilSeen("Tank/Winner");
        for (const char* const best : {"Champion", "Tank"})
            Until([&] {
                // The banner is looked up in every poll, so no pointer is kept while the panel
                // changes. Its sprite can be null until the picture has loaded.
                const auto* const banner = driver->Find(best).Find("Winner/Banner")->Get<engine::Image>();
                return banner->GetSprite() && banner->GetSprite()->name != "banner/unknown";
            });
        SimulateUpdate(R"({"forceinit": 1})");
        // The loading screen has to appear first, so that EnterHome deals with the restarted game
        // and not with the old screen.
        Until([this] { return driver->Sees("Panels/Loading"); });
        EnterHome();
    }
}

TEST_F(BattlePreviewTest, CollectingAReportAddsItsReward) {
    const auto gifts = [] { return GameServices::Data(&Root::gifts)->GetBattleGifts(); };
    const std::size_t before = gifts().size();
    Happen("battleend");
    Until([&] { return gifts().size() > before; });
    // The reward has to be read before the claim, because collecting removes the gift from the
    // list.
    const std::int64_t reward = ValueOf(gifts().front()->amount2);
    OpenReport();
    EXPECT_EQ(driver->Find("Content/Details").ChildCount(), 6);
    EXPECT_EQ(driver->Text("Rewards/Energy/Count"), std::to_string(reward));
    driver->Tap("Window/Content/Help");
    driver->Wait(0.2f);
    driver->TapAt({360, 300});
    driver->Wait(0.2f);

    driver->Wait(1);
    // Read before the claim as the starting value. With 100 here and a reward of 25, the bar still
    // shows 100 when the report closes and 125 after the flight.
    const int energy = std::stoi(driver->Text("TopBar/Bar/Energy"));
    driver->Tap("Content/Claim");
    Until([&] { return !PanelsManager::GetShowedPanel<GamePanel>(PanelType::BattleSummary); });
    // The energy is still flying to the top bar.
    EXPECT_EQ(std::stoi(driver->Text("TopBar/Bar/Energy")), energy);
    driver->Wait(3);
    EXPECT_EQ(std::stoi(driver->Text("TopBar/Bar/Energy")), energy + reward);
    EXPECT_EQ(gifts().size(), before);
}

TEST_F(BattlePreviewTest, RewardsPanelShowsOnlyEarnedRewardsWithTheirPictures) {
    // Three entries are sent, but "Battle" is worth 0 and gets no row. "Line2nd" has two rewards
    // and still takes one row.
    SimulateUpdate(R"({"gifts": {"7": {"layout": 2, "details": {
        "Battle": {"xp": 0}, "WinBattle": {"en": 25}, "Line2nd": {"xp": 350, "spass": 10}}}}})");
    Until([] { return GameServices::Data(&Root::gifts)->Get(7) != nullptr; });
    const auto details = GameServices::Data(&Root::gifts)->Get(7)->details;
    PanelsManager::Show(PanelType::BattleRewards, BattleRewardsPanelConfig{.rewards = details->GetAll()});
    UntilSeen("BattleRewards/Window/Content/Collect");
    EXPECT_TRUE(driver->Sees("Rows/1/Way/Picture/Won"));
    EXPECT_TRUE(driver->Sees("Rows/2/Way/Picture/Second"));
    EXPECT_FALSE(driver->Sees("Rows/3"));
}

TEST_F(BattlePreviewTest, ClaimClosesAReportThatWasCollectedElsewhere) {
    const auto gifts = [] { return GameServices::Data(&Root::gifts)->GetBattleGifts(); };
    Happen("battleend");
    Until([&] { return !gifts().empty(); });
    // The number is copied, because the gift itself is gone by the time the wait below asks for
    // it.
    const std::int64_t id = gifts().front()->id;
    OpenReport();
    server.With([id](server::World& world) {
        const Json gone = Json::Object({{std::to_string(id), Json::Object({{"del", 1}})}});
        world.Change(*world.FindPlayer(WREN), Json::Object({{"gifts", gone}}));
    });
    Until([id] { return !GameServices::Data(&Root::gifts)->Get(id); });
    driver->Tap("Content/Claim");
    driver->Wait(0.6f);
    EXPECT_FALSE(PanelsManager::GetShowedPanel<GamePanel>(PanelType::BattleSummary));
}

TEST_F(BattlePreviewTest, LevelUpReceivedBeforeTheReportClosesIsStillShown) {
    OpenReport();
    // Holding the response keeps the report open until the level-up has arrived. The response is
    // released only after that, which is the order this test is about.
    server.OverrideResponse("logged/player/collectgift", {.isHeld = true});
    driver->Tap("Content/Claim");
    Happen("xp", 4000);
    Until([] { return GameServices::Data(&Root::levelUpRewards) != nullptr; });
    driver->Wait(0.6f);
    server.RespondNormally();
    Until([] { return !PanelsManager::GetShowedPanel<GamePanel>(PanelType::BattleSummary); });
    driver->Wait(0.6f);
    UntilSeen("LevelUp/Content/Collect");
}

TEST_F(BattlePreviewTest, LateRewardDoesNotCloseTheNextReport) {
    const auto gifts = [] { return GameServices::Data(&Root::gifts)->GetBattleGifts(); };
    for (std::size_t reports = 1; reports <= 2; ++reports) {
        Happen("battleend");
        Until([&] { return gifts().size() >= reports; });
    }
    OpenReport();
    server.OverrideResponse("logged/player/collectgift", {.isBare = true});
    driver->Tap("Content/Claim");
    Until([this] { return !IsTouchBlocked(); });
    // The pointer is used unchecked, so the claimed report must still be open when touches are
    // accepted again.
    PanelsManager::GetShowedPanel<GamePanel>(PanelType::BattleSummary)->Close();
    driver->Step(2);
    OpenReport();
    UntilAnswered();
    driver->Wait(0.6f);
    EXPECT_TRUE(driver->Sees("BattleSummary/Window/Content/Claim"));
}

TEST_F(BattlePreviewTest, ReportKeepsTheHeroesNamesAfterALostConnection) {
    const auto gifts = [] { return GameServices::Data(&Root::gifts)->GetBattleGifts(); };
    Happen("battleend");
    Until([&] { return !gifts().empty(); });
    OpenReport();
    // Without this wait the test could compare two empty names and pass.
    Until([this] { return !driver->Text("Champion/Name").empty(); });
    const std::string champion = driver->Text("Champion/Name");
    // Clears the count, so that a login found below must have come after the lost connection.
    server.ForgetRequests();
    server.OverrideResponse("logged/player/collectgift", {.isHangingUp = true});
    driver->Tap("Content/Claim");
    Until([this] { return Sent("logged/player/init") > 0; });
    // The pauses let at least 1.5 s of real time pass (150 times 10 ms) for the new login, while
    // Step keeps the game running.
    for (int i = 0; i < 150; ++i) {
        driver->Step();
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    EXPECT_EQ(driver->Text("Champion/Name"), champion);
}

}  // namespace
}  // namespace client
