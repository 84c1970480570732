/*
 * Checks the formatting of durations, the calendar difference between two dates, and the countdown
 * widget. The formatters take plain seconds and a table of texts, so they run without the engine.
 * The widget tests hand the timer a clock function, an end time and an end action, then let time
 * pass through the driver and compare the label and the number of calls to the action.
 */
#include "framework/ui/DateTimeSpan.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/TimeFormatter.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

using namespace std::chrono_literals;

constexpr std::int64_t MINUTE = 60;
constexpr std::int64_t HOUR = 3600;
constexpr std::int64_t DAY = 86400;

// The readable form is limited to two units, so 3725 seconds give "1h 2m" and lose the 5 seconds.
// A unit that is zero isn't replaced by a smaller one: 3 days and 5 minutes are just "3d".
TEST(TimeFormatter, FormatsDurations) {
    TestLocalization texts;
    const struct {
        std::int64_t seconds;
        std::string readable;
        std::string stopWatch;
        std::string withDays;
    } cases[] = {
        {0, "0s", "00:00", "00:00"},
        {45, "45s", "00:45", "00:45"},
        {3 * MINUTE, "3m 0s", "03:00", "03:00"},
        {-65, "-1m 5s", "-01:05", "-01:05"},
        {4 * HOUR, "4h", "4:00:00", "4:00:00"},
        {HOUR + 2 * MINUTE + 5, "1h 2m", "1:02:05", "1:02:05"},
        {DAY, "1d", "24:00:00", "1d 00:00"},
        {3 * DAY + 5 * MINUTE, "3d", "72:05:00", "3d 05:00"},
        {DAY + HOUR + MINUTE + 1, "1d 1h", "25:01:01", "1d 1:01:01"},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(TimeFormatter::FormatToHumanReadable(one.seconds, 2, &texts), one.readable);
        EXPECT_EQ(TimeFormatter::StopWatch(one.seconds), one.stopWatch);
        EXPECT_EQ(TimeFormatter::StopWatchWithDays(one.seconds, &texts), one.withDays);
    }
    // The smallest 64-bit number has no positive counterpart, so a plain negation would overflow.
    // Divided by 3600 it gives about 2.56e15 hours, hence the "-2" at the start.
    EXPECT_EQ(TimeFormatter::StopWatch(INT64_MIN).substr(0, 2), "-2");
}

// Units are rounded down: 70 days are "2 months" and 400 days are "a year".
TEST(TimeFormatter, TimeAgoUsesTheLargestUnit) {
    TestLocalization texts;
    const std::int64_t now = 1700000000;
    const std::pair<std::int64_t, std::string> cases[] = {{30, "now"},
                                                          {MINUTE, "a minute ago"},
                                                          {5 * HOUR, "5 hours ago"},
                                                          {2 * DAY, "2 days ago"},
                                                          {70 * DAY, "2 months ago"},
                                                          {400 * DAY, "a year ago"}};
    for (const auto& [age, expected] : cases)
        EXPECT_EQ(TimeFormatter::TimeTillNow(now - age, &texts, [] { return now; }), expected);
    // Without a localization only the space between the two words remains.
    EXPECT_EQ(TimeFormatter::TimeTillNow(now - DAY, nullptr, [] { return now; }), " ");
}

// Whole years and months are counted first, and a day that the target month lacks becomes its last
// one. From January 31 one month leads to February 29, so March 1 is one month and one day away.
// Swapped dates give the same positive span.
TEST(DateTimeSpan, CountsCalendarUnits) {
    using std::chrono::local_days;
    // Dates are set to noon. In the fourth case 13 hours and 61 minutes are added, which leads to
    // 02:01 on November 5, or 14 hours and 1 minute after the last full day.
    const auto date = [](int year, unsigned month, unsigned day) -> DateTime {
        return local_days(std::chrono::year(year) / static_cast<int>(month) / static_cast<int>(day)) + 12h;
    };
    const struct {
        DateTime from;
        DateTime to;
        DateTimeSpan expected;
    } cases[] = {
        {date(2024, 1, 31), date(2024, 2, 29), {0, 1, 0, 0, 0}},
        {date(2024, 1, 31), date(2024, 3, 1), {0, 1, 1, 0, 0}},
        {date(2024, 2, 29), date(2025, 3, 28), {1, 1, 0, 0, 0}},
        {date(2023, 11, 5), date(2024, 11, 4) + 13h + 61min, {0, 11, 30, 14, 1}},
        {date(2024, 5, 2), date(2022, 5, 2), {2, 0, 0, 0, 0}},
    };
    for (const auto& [from, to, expected] : cases)
        EXPECT_TRUE(DateTimeSpan::CompareDates(from, to) == expected);
}

/// A timer widget that uses the test's clock.
class TimerTest : public UiFixture {
protected:
    // Ends the given number of seconds from now; a negative number means that the time is already
    // over.
    void Set(std::int64_t seconds, GenericTimerBehaviour& target) {
        target.SetTimer([this] { return Now(); }, Now() + seconds, [this] { ++ended; });
    }
    // Gives whole seconds of real time. The small addition keeps a sum of frames that falls just
    // short of a second, such as 1.995, from being cut down to 1.
    std::int64_t Now() { return static_cast<std::int64_t>(driver.GetEngine().GetClock().RealTime() + 0.01); }
    bool IsShown() const { return timer.Owner().Find("Face")->IsActiveSelf(); }
    std::string Time() const { return timer.Owner().Find("Face/Time")->Get<engine::Label>()->Text(); }

    // Opened while the fixture is constructed, so each test starts with a timer that hasn't been
    // set.
    GenericTimerBehaviour& timer = *Open("widgets/timer").Get<GenericTimerBehaviour>();
    int ended = 0;
};

// Time is counted in real seconds, so a time scale of 0 doesn't stop it. The remaining minute runs
// out while the widget is inactive, and the end must neither be missed nor wait for its return.
TEST_F(TimerTest, CountsDownAndEndsOnceEvenWhileHidden) {
    EXPECT_FALSE(IsShown());
    Set(62, timer);
    EXPECT_TRUE(IsShown());
    EXPECT_EQ(Time(), "1m 2s");
    driver.GetEngine().GetClock().SetTimeScale(0);
    driver.Wait(2.1f);
    EXPECT_EQ(Time(), "1m 0s");
    timer.Owner().SetActive(false);
    driver.Wait(62);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(IsShown());
    EXPECT_EQ(Time(), "");
}

// Contrasts with the "overtime" template below, where the same call does invoke the end action.
TEST_F(TimerTest, ExpiredTimeShowsNothingAndDoesNotCallBack) {
    Set(-5, timer);
    driver.Wait(2);
    EXPECT_FALSE(IsShown());
    EXPECT_EQ(ended, 0);
}

TEST_F(TimerTest, ContinuesBelowZeroIfAllowed) {
    auto& overtime = *Open("overtime").Get<GenericTimerBehaviour>();
    const auto text = [&] { return overtime.Owner().Get<engine::Label>()->Text(); };
    Set(-5, overtime);
    // The action is called during SetTimer itself, before a frame has passed.
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(text(), "Over: -00:05");
    driver.Wait(2.1f);
    EXPECT_EQ(text(), "Over: -00:07");
    EXPECT_EQ(ended, 1);
}

// The single step of 5 seconds jumps from above zero to below it, so a comparison with exactly
// zero would never succeed.
TEST_F(TimerTest, EndsOnceEvenIfATickSkipsZero) {
    auto& overtime = *Open("overtime").Get<GenericTimerBehaviour>();
    Set(2, overtime);
    driver.Step(1, 1.5f);
    EXPECT_EQ(ended, 0);
    driver.Step(1, 5);
    driver.Wait(2);
    EXPECT_EQ(ended, 1);
}

// The end action starts a new countdown while the old one is still finishing. Cleaning up after
// the action would wipe out the new timer, which must show "30s" and later end by itself.
TEST_F(TimerTest, EndActionCanSetTheTimerAgain) {
    timer.SetTimer([this] { return Now(); }, Now() + 1, [this] { Set(30, timer); });
    driver.Wait(1.2f);
    EXPECT_TRUE(IsShown());
    EXPECT_EQ(Time(), "30s");
    driver.Wait(31);
    EXPECT_EQ(ended, 1);
}

// No frame passes between the calls. The tenth still takes effect, the eleventh is dropped, so
// "10s" stays, and the twelfth works again.
TEST_F(TimerTest, EleventhCallOfSetTimerInAFrameIsReportedAndIgnored) {
    for (int i = 1; i <= 10; ++i) Set(i, timer);
    Set(50, timer);
    EXPECT_EQ(Time(), "10s");
    EXPECT_NE(Problems().find("GenericTimerBehaviour set 11 on same frame, is it a bug?"), std::string::npos);
    Set(50, timer);
    EXPECT_EQ(Time(), "50s");
}

}  // namespace
}  // namespace framework
