/*
 * Walks through the season's screens, from home to the calendar and its battles, and checks the
 * days, times, chests and requests that belong to them. The fixture fixes the time at which device
 * and server start, so expected dates and hours can be written as constants. GoToSeason takes the
 * player's way through the home screen, while Show opens a prepared picture of a panel for states
 * that are hard to reach by playing. Tests that need certain battles or chests send them with
 * SimulateUpdate, with timestamps relative to the start or to the current time.
 */
#include "client/core/PanelsManager.h"
#include "client/season/SeasonBattlesPanel.h"
#include "client/season/SeasonDayInfoSlot.h"
#include "client/season/SeasonDays.h"
#include "framework/core/Format.h"
#include "tests/client/GameOnDevice.h"
#include "tests/program/TestProcess.h"

namespace client {
namespace {

/// Tests the season's screens. The device and the server start at the beginning of 2026, at midnight in
/// London.
class SeasonScreensTest : public GameOnDevice {
protected:
    static constexpr std::int64_t NEW_YEAR = 1'767'225'600;

    explicit SeasonScreensTest(std::int64_t now = NEW_YEAR)
        : GameOnDevice({.seed = 3, .now = now, .guest = WREN}) {}

    void GoToSeason() {
        Start();
        EnterHome();
        driver->Tap("Notes/Season/Season");
        WaitFor("Next/Battle");
    }
    // The name must be one of those in PanelPictures(), because the result of the search is used
    // without a check.
    void Show(std::string_view picture) {
        const auto isMeant = [picture](const PanelPicture& each) { return each.Name() == picture; };
        Open(*std::ranges::find_if(PanelPictures(), isMeant),
             [this](float seconds) { driver->Step(1, seconds); });
    }
    std::size_t BattlesListed() { return driver->FindAll("Battles/List/Content/Battle").size(); }
    /// Returns the selected day, counted from today, or nothing if no day is selected.
    std::optional<long> SelectedDay() {
        const auto marks = driver->FindAll("Day/Mark/On");
        if (marks.empty()) return {};
        // The slot around the mark knows its date. If today is 1 January and the mark is on 4
        // January, the result is 3; yesterday gives -1.
        return (marks.at(0)->GetInParents<SeasonDayInfoSlot>()->Date().value() - Today()).count();
    }
};

TEST_F(SeasonScreensTest, BattlesOfEachDayCanBeReachedFromHome) {
    GoToSeason();
    EXPECT_EQ(driver->Text("Ranking/3/Title/Name"), "Night Owls");
    EXPECT_EQ(driver->Text("About/Division"), "Division 2");

    driver->Tap("Ways/Battles");
    WaitFor("Tabs/Calendar");
    driver->Tap("Tabs/Calendar");
    driver->Wait(0.3f);
    EXPECT_EQ(SelectedDay(), 0);
    driver->Tap("Yesterday");
    driver->Wait(0.3f);
    EXPECT_EQ(SelectedDay(), -1);
    EXPECT_EQ(BattlesListed(), 8u);

    driver->Tap(*driver->FindAll("Battles/List/Content/Battle").at(1));
    WaitFor("BattlePreview/Content/List/Scroll/Content/Lines3");
    driver->PressBack();
    driver->Wait(1);
    EXPECT_EQ(SelectedDay(), -1) << "the same day is still selected";
}

TEST_F(SeasonScreensTest, PanelsShowWhatIsNextBeforeAndAfterTheSeason) {
    Start();
    EnterHome();
    Show("SeasonPanel-before");
    // The season begins on 4 January, written with the month first. That is three days after the
    // start of the test, hence the selected day 3 below.
    Until([this] { return driver->Sees("1/4/26"); });
    EXPECT_TRUE(driver->Sees("About/Timer/Face"));
    Show("SeasonBattles-before");
    Until([this] { return SelectedDay() == 3; });
    EXPECT_TRUE(driver->Sees("Day/Mark/On")) << "the season's first day";
    EXPECT_GT(BattlesListed(), 0u);

    Show("SeasonPanel-over");
    Until([this] { return driver->Sees("Next/None"); });
    EXPECT_FALSE(driver->Sees("About/Timer/Face"));
    Show("SeasonBattles-over");
    Until([this] { return driver->Sees("Calendar/Battles/None"); });
    // This checks that the optional is empty. A selected today would be 0 inside the optional and
    // would fail here.
    EXPECT_FALSE(SelectedDay());
}

TEST_F(SeasonScreensTest, NoBattlesMessageIsNotShownBeforeTheLeagueIsLoaded) {
    Start();
    EnterHome();
    // The first round covers a fresh start, the second a new login in the running game, where
    // screens could still hold the state of the first round.
    for (const bool isAfterReload : {false, true}) {
        SCOPED_TRACE(isAfterReload);
        if (isAfterReload) {
            PanelsManager::Show(PanelType::Main);
            // The old requests are forgotten before the connection breaks, so that the wait below
            // can only be ended by a new login.
            server.ForgetRequests();
            server.HangUp();
            Until([this] { return Sent("logged/player/init") > 0; });
            UntilAnswered();
        }
        // Holding back the ranking keeps the league unloaded for as long as the two panels are
        // checked.
        server.OverrideResponse("logged/battle/getleagueranking", {.isHeld = true});
        const auto open = [this](PanelType type) {
            PanelsManager::Show(type);
            Until([type] { return PanelsManager::GetShowedPanel<GamePanel>(type); });
        };
        open(PanelType::SeasonPanel);
        EXPECT_TRUE(driver->FindAll("Next/None").empty());
        open(PanelType::SeasonBattles);
        driver->Find<SeasonBattlesPanel>("Panels/SeasonBattles").OnClickTab(1);
        EXPECT_TRUE(driver->FindAll("Calendar/Battles/None").empty());
        server.RespondNormally();
        // The round ends when the battles are listed and no request is in progress, so nothing
        // from it can reach the next one.
        Until([this] {
            return BattlesListed() > 0 && GameServices::Gameplay()->RequestsInProgressCount() == 0;
        });
    }
}

TEST_F(SeasonScreensTest, OpenScreensRequestTheNextSeasonsData) {
    GoToSeason();
    // Requests already under way are answered and forgotten before the season ends. One that is
    // counted afterwards was therefore sent because of the new season.
    const auto endSeason = [this](std::string_view request) {
        UntilAnswered();
        server.ForgetRequests();
        Happen("seasonend");
        Until([&] { return Sent(request) > 0; });
        UntilAnswered();
        driver->Step(3);
    };
    endSeason("logged/battle/getleague");
    const auto played = driver->FindAll("Title/Feats/Done");
    // Without this check, the loop below would also pass if there were no rows.
    EXPECT_FALSE(played.empty());
    for (const engine::Node* const row : played) EXPECT_EQ(row->Get<engine::Label>()->Text(), "/ 0");

    driver->Tap("Ways/Battles");
    WaitFor("Tabs/Calendar");
    driver->Tap("Tabs/Calendar");
    driver->Wait(0.3f);
    // The swipes move the days on, away from the selected one. The new season must bring it back
    // into view.
    for (int i = 0; i < 3; ++i) driver->Swipe("Calendar/Days", {-300, 0});
    driver->Wait(2);
    endSeason("logged/battle/getleague");
    EXPECT_TRUE(driver->Sees("Day/Mark/On")) << "the days have scrolled back to the selected one";

    PanelsManager::Show(PanelType::SeasonPassPanel);
    WaitFor("SeasonPass/Content");
    endSeason("logged/player/getindividualseasonranking");

    PanelsManager::Show(PanelType::Main);
    WaitFor("Panels/Main");
    endSeason("logged/battle/getleaguestats");
}

// GoogleTest skips tests with this prefix unless told otherwise. BattleTimesUseTheDevicesTimeZone
// runs it by name in a process of its own, and both environment variables must be set.
TEST_F(SeasonScreensTest, DISABLED_NextBattleInSecondProcess) {
    GoToSeason();
    EXPECT_EQ(driver->Text("Next/Battle/Day"), std::getenv("BATTLE_DAY"));
    EXPECT_EQ(driver->Text("Next/Battle/Hour"), std::getenv("BATTLE_HOUR"));
}

// In TZ the sign is reversed: NZDT-13 is 13 hours ahead of London and PST8 is 8 hours behind.
// 19:00 is thus 8:00 on 2 January in the first zone, while it is 1 January there. In the second it
// is 11:00 on 1 January, but the device starts at 16:00 on 31 December. Both are "Tomorrow". Each
// case needs a new process, which gets its zone from the environment.
TEST_F(SeasonScreensTest, BattleTimesUseTheDevicesTimeZone) {
    // The next battle begins at 19:00 in London.
    const std::vector<std::string> CASES[] = {{"TZ=UTC0", "BATTLE_DAY=Today", "BATTLE_HOUR=7:00 PM"},
                                              {"TZ=NZDT-13", "BATTLE_DAY=Tomorrow", "BATTLE_HOUR=8:00 AM"},
                                              {"TZ=PST8", "BATTLE_DAY=Tomorrow", "BATTLE_HOUR=11:00 AM"}};
    for (const auto& each : CASES)
        EXPECT_TRUE(
            tests::TestProcess("SeasonScreensTest.DISABLED_NextBattleInSecondProcess", each).WaitForSuccess())
            << each.front();
}

TEST_F(SeasonScreensTest, NextBattleDoesNotDependOnTheDevicesClock) {
    for (const int days : {-1, 1}) {
        Start();
        // The clock is moved before the player enters home, so the login already happens with a
        // device that is a day off. Date and "Today" must still follow the server.
        driver->MoveWallClock(std::chrono::days(days));
        EnterHome();
        driver->Tap("Notes/Season/Season");
        WaitFor("Next/Battle");
        EXPECT_EQ(driver->Find<SeasonDayInfoSlot>("Next/Battle").Date(),
                  std::chrono::local_days(std::chrono::year(2026) / 1 / 1));
        EXPECT_EQ(driver->Text("Next/Battle/Day"), "Today");
    }
}

TEST_F(SeasonScreensTest, NextBattleCanBeTheSecondOneOfADay) {
    GoToSeason();
    UntilAnswered();
    // The first battle starts exactly at NEW_YEAR, so the server's time has to be past that for
    // the battle to count as begun.
    Until([] { return GameServices::GetCurrentTimestamp() > NEW_YEAR; });
    // The second battle, at 1:00, is skipped because guild 11 isn't in it. The third is after 7200
    // seconds, at 2:00, and is the expected one. The fourth, after 90'000 seconds or 25 hours, is
    // on the next day.
    const auto at = [](std::int64_t seconds) { return NEW_YEAR + seconds; };
    SimulateUpdate(framework::SafeFormat(
        R"({{"league_preview": [{{"b": 1, "g1": 11, "g2": 12, "ts": {0}}}, {{"b": 2, "g1": 13, "g2": 12, "ts": {1}}},
            {{"b": 3, "g1": 14, "g2": 11, "ts": {2}}}, {{"b": 4, "g1": 11, "g2": 15, "ts": {3}}}]}})",
        at(0), at(3600), at(7200), at(90'000)));
    driver->Step(3);
    EXPECT_EQ(driver->Text("Next/Battle/Day"), "Today");
    EXPECT_EQ(driver->Text("Next/Battle/Hour"), "2:00 AM");
}

/// The server starts half a minute before midnight.
class SeasonAtMidnightTest : public SeasonScreensTest {
protected:
    SeasonAtMidnightTest() : SeasonScreensTest(NEW_YEAR - 30) {}

    void LetTimePass(int seconds) {
        // Server and device advance together, second by second, so their clocks don't drift apart
        // and the screen can react at each step.
        for (int i = 0; i < seconds; ++i) {
            server.With([](server::World& world) { world.Advance(1); });
            driver->Wait(1);
        }
    }
};

TEST_F(SeasonAtMidnightTest, NextBattleUpdatesWhileTheScreenIsOpen) {
    GoToSeason();
    UntilAnswered();
    // The first battle begins 30 seconds after midnight, about a minute from now. The first 32
    // seconds lead past midnight and turn "Tomorrow" into "Today". The next 32 lead past the
    // beginning of the battle, and the one at 1:00 on 2 January takes its place.
    SimulateUpdate(framework::SafeFormat(
        R"({{"league_preview": [{{"b": 1, "g1": 11, "g2": 12, "ts": {0}}}, {{"b": 2, "g1": 13, "g2": 11, "ts": {1}}}]}})",
        NEW_YEAR + 30, NEW_YEAR + 90'000));
    driver->Step(3);
    EXPECT_EQ(driver->Text("Next/Battle/Day"), "Tomorrow");
    LetTimePass(32);
    EXPECT_EQ(driver->Text("Next/Battle/Day"), "Today");
    LetTimePass(32);
    EXPECT_EQ(driver->Text("Next/Battle/Day"), "Tomorrow") << "the first battle has begun";
    EXPECT_EQ(driver->Text("Next/Battle/Hour"), "1:00 AM");
}

TEST_F(SeasonScreensTest, ExpiredChestDisappearsAndTheNextOnesMoveUp) {
    GoToSeason();
    // The chest with id 2 expires after 3 seconds. It is still there after the first wait of 1
    // second and must be gone after 5 more.
    SimulateUpdate(framework::SafeFormat(
        R"({{"season": {{"chests": [{{"id": 2, "e": {0}}}, {{"id": 4, "s": 0, "e": 0}}]}}}})",
        GameServices::GetCurrentTimestamp() + 3));
    driver->Wait(1);
    EXPECT_EQ(driver->FindAll("Chests/Chest").size(), 1u) << "the fourth chest is in the list below";
    driver->Wait(5);
    EXPECT_TRUE(driver->FindAll("Chests/Chest").empty());
    EXPECT_EQ(driver->FindAll("Chests/3").size(), 1u);
}

TEST_F(SeasonScreensTest, HomeCountsDownToTheNextSeasonOnlyWithoutABattle) {
    Start();
    EnterHome();
    EXPECT_FALSE(driver->Sees("Peace/NewSeason"));
    Show("Main-peace");
    EXPECT_TRUE(driver->Sees("Peace/NewSeason/Countdown/Timer/Face"));
    const auto asked = [this] { return Sent("logged/battle/getbattlesinfo"); };
    const std::size_t before = asked();
    // The season ends in 2 seconds. After 1 second nothing may have been requested; after 3 the
    // count must have risen by exactly one.
    SimulateUpdate(
        framework::SafeFormat(R"({{"season": {{"s_end": {0}}}, "guilds": {{"11": {{"pow": 1}}}}}})",
                              GameServices::GetCurrentTimestamp() + 2));
    driver->Wait(1);
    EXPECT_EQ(asked(), before);
    driver->Wait(2);
    Until([&] { return asked() == before + 1; });
}

}  // namespace
}  // namespace client
