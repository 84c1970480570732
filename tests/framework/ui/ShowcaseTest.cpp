/*
 * Fills one screen of shared widgets with numbers, timers and progress, then steps it through its
 * states and changes the language while it is open. It checks a few labels along the way and saves
 * a picture of each stage.
 */
#include "framework/ui/DynamicProgressBarWithThresholds.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

using ShowcaseTest = UiFixture;

/// A screen made of the shared widgets, in each state and in two languages, with a notch. The pictures are
/// saved for people to look at.
TEST_F(ShowcaseTest, ScreenFollowsItsStateAndTheLanguage) {
    const auto pictures = std::filesystem::path(testing::TempDir()) / "widgets";
    // Inserting leaves tags that already have a text as they are, whereas the loop further down
    // overwrites them.
    localization.texts.insert({{"SWITCHES", "Switches"},
                               {"STATE_CLOSED", "Closed"},
                               {"STATE_OPEN", "Open"},
                               {"STATE_EMPTY", "Empty"}});
    driver.Get<engine::Display>().SetSafeInsets({.top = 60, .bottom = 40});
    engine::Node& canvas = Open("showcase");
    driver.Step(3);

    driver.Find<TextSetter>("Gems").SetText(1500000);
    driver.Find<TextSetter>("Change").SetText(12345);
    // Starts a countdown that ends the given number of seconds from now. The clock function
    // captures just the fixture, so it stays valid after this helper has returned.
    const auto set = [&](const char* name, std::int64_t seconds) {
        const auto now = [this] {
            return static_cast<std::int64_t>(driver.GetEngine().GetClock().RealTime());
        };
        driver.Find<GenericTimerBehaviour>(name).SetTimer(now, now() + seconds, {});
    };
    set("Offer", 3 * 86400 + 4 * 3600);
    set("Battle", 3725);
    set("Season", 2 * 86400 + 61);
    driver.Find<DynamicProgressBar>("Experience").SetupValue(0.1f, 0.7f, true);
    driver.Find<DynamicProgressBar>("Chest").SetupValue(0.5f, 1, true);
    driver.Find<DynamicProgressBarWithThresholds>("Streak").Setup(1, 3, 300, {100, 250, 500}, true);

    const char* const states[] = {"Closed", "Open", "Empty"};
    // The index is both the switch's state and the position of the expected label.
    for (int state = 0; state < 3; ++state) {
        canvas.Get<MultiSwitch>()->SetState(state);
        driver.Wait(0.5f);
        EXPECT_EQ(driver.Text("Text/Label"), states[state]);
        driver.SavePicture(pictures / ("state" + std::to_string(state) + ".png"));
    }

    for (auto& [tag, text] :
         std::vector<std::pair<std::string, std::string>>{{"SWITCHES", "Schalter"},
                                                          {"STATE_EMPTY", "Leer"},
                                                          {"PLAYER_GEMS", "Du hast {0} Juwelen"},
                                                          {"BUTTON_PLAY", "Spielen"},
                                                          {"GENERIC_DAYS_FORMAT", "{0} T"},
                                                          {"GENERIC_HOURS_FORMAT", "{0} Std"}})
        localization.texts[tag] = text;
    // Changing the texts alone doesn't tell the open widgets; they read them again on this event.
    Services::Core()->EventsHub().Rise(std::make_shared<LocalizationChangedEvent>("de"));
    driver.Wait(1.1f);
    // The switch is still in its last state, 2, so the label is the translation of "Empty".
    EXPECT_EQ(driver.Text("Text/Label"), "Leer");
    EXPECT_EQ(driver.Text("Gems/Label"), "Du hast 1.5M Juwelen");
    // The timer started at 3 days and 4 hours. A few seconds have passed, which leaves 3 days, 3
    // hours and some 59 minutes.
    EXPECT_EQ(driver.Text("Offer/Face/Time"), "3 T 3 Std");
    driver.SavePicture(pictures / "german.png");
    EXPECT_EQ(Problems(), "");
}

}  // namespace
}  // namespace framework
