/*
 * Checks progress bars by the width and state of their fill rather than by their stored value
 * alone. The tests set values directly or let them animate on the test's clock, count the
 * callbacks, and cover the variant that works out its progress from thresholds.
 */
#include "framework/ui/DynamicProgressBarWithThresholds.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

class ProgressBarTest : public UiFixture {
protected:
    /// Returns the visible width of the fill as a fraction of the bar.
    static float Fill(const ProgressBar& bar) {
        const engine::Node& fill = *bar.Owner().Find("Fill");
        return fill.Size().x / bar.Owner().Size().x;
    }
    // The fill has a separate look for a full bar, which is state 1 of its switch.
    static bool LooksFull(const ProgressBar& bar) {
        return bar.Owner().Find("Fill")->Get<MultiSwitch>()->State() == 1;
    }
};

TEST_F(ProgressBarTest, FillWidthShowsTheClampedValue) {
    auto& bar = *Open("widgets/progress_bar").Get<DynamicProgressBar>();
    EXPECT_EQ(Fill(bar), 0);
    for (const auto& [value, shown] :
         std::vector<std::pair<float, float>>{{0.25f, 0.25f}, {1.5f, 1}, {-0.2f, 0}}) {
        bar.SetValue(value);
        EXPECT_EQ(bar.Value(), shown);
        EXPECT_FLOAT_EQ(Fill(bar), shown);
    }
}

TEST_F(ProgressBarTest, AnimatesToItsValueAndCallsBack) {
    auto& bar = *Open("widgets/progress_bar").Get<DynamicProgressBar>();
    int updates = 0, ends = 0;
    const auto countUpdate = [&] { ++updates; };
    const auto countEnd = [&] { ++ends; };
    bar.SetupValue(0.2f, 0.2f, true);
    EXPECT_FLOAT_EQ(Fill(bar), 0.2f);

    // The target 1.4 is clamped to 1. The two waits add up to 0.6 seconds, just past the duration
    // of 0.5.
    bar.SetupValue(1.4f, true, countUpdate, countEnd, 0.5f);
    driver.Wait(0.1f);
    EXPECT_GT(Fill(bar), 0.2f);
    EXPECT_LT(Fill(bar), 1);
    EXPECT_FALSE(LooksFull(bar));
    EXPECT_GT(updates, 3);
    EXPECT_EQ(ends, 0);
    driver.Wait(0.5f);
    EXPECT_TRUE(LooksFull(bar));
    EXPECT_EQ(ends, 1);

    // Setting a value without an animation ends the running one.
    bar.SetupValue(0.9f, true);
    driver.Wait(0.1f);
    bar.SetupValue(0.5f, false, {}, countEnd);
    EXPECT_EQ(ends, 2);
    // Long enough for the replaced animation to have reached 0.9 if it were still running.
    driver.Wait(2);
    EXPECT_FLOAT_EQ(Fill(bar), 0.5f);
    EXPECT_FALSE(LooksFull(bar));

    // With the time scale at 0 an ordinary animation stands still; the last argument of the second
    // call lets it run regardless.
    driver.GetEngine().GetClock().SetTimeScale(0);
    bar.SetupValue(0.7f, true);
    driver.Wait(2);
    EXPECT_FLOAT_EQ(Fill(bar), 0.5f);
    bar.SetupValue(0.7f, true, {}, {}, 1, true);
    driver.Wait(2);
    EXPECT_FLOAT_EQ(Fill(bar), 0.7f);
}

TEST_F(ProgressBarTest, BarWithThresholdsShowsProgressWithinTheLevel) {
    auto& bar = *Open("levels").Get<DynamicProgressBarWithThresholds>();
    // The thresholds needn't be in order: 0 + 125 / 250 = 0.5. Below, 5 + 250 / 500 = 5.5, of
    // which the fill shows the fraction.
    bar.Setup(0, 3, 125, {500, 100, 250}, false);
    EXPECT_FLOAT_EQ(bar.CurrentProgressValue(), 0.5f);
    bar.Setup(5, 9, 250, {100, 250, 500}, false);
    EXPECT_FLOAT_EQ(bar.CurrentProgressValue(), 5.5f);
    EXPECT_FLOAT_EQ(Fill(bar), 0.5f);

    int updates = 0;
    // 9999 is beyond the last threshold, so progress stops at 2 + 1 = 3. Its fraction is 0, but
    // the bar must not look empty.
    bar.Setup(2, 3, 9999, {100, 250, 500}, true, [&] { ++updates; });
    driver.Wait(1.1f);
    EXPECT_FLOAT_EQ(bar.CurrentProgressValue(), 3);
    EXPECT_FLOAT_EQ(Fill(bar), 1) << "the bar stays full at the maximum";
    EXPECT_GT(updates, 10);
}

}  // namespace
}  // namespace framework
