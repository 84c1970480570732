/*
 * Checks that the driver, which stands in for a player, touches and sees only what a player could.
 * Small widget trees are built on the fixture's canvas and then addressed by name, path or shown
 * text. A refused tap surfaces as an exception whose message is compared word for word, so
 * rewording an error in the driver means changing the table of cases here too.
 */
#include "tests/driver/Driver.h"

#include <unistd.h>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/ClipRect.h"
#include "tests/engine/canvas/WidgetFixture.h"

namespace engine {
namespace {

class TestDriverTest : public WidgetFixture {
protected:
    /// Returns the error message of an action, without the position in the test. Empty if there is no error.
    static std::string ErrorOf(const std::function<void()>& action) {
        try {
            action();
        } catch (const DriverError& error) {
            // The position ends at the first colon followed by a space, so only that much is cut
            // off. The message about several objects has a line break after its own colon and
            // stays whole.
            const std::string text = error.what();
            return text.substr(text.find(": ") + 2);
        }
        return "";
    }
};

TEST_F(TestDriverTest, TapsButtonByNamePathOrText) {
    Button& button = AddButton(AddImage(canvas, "Panel", {}, {600, 1000}), "Buy");
    AddLabel(button.Owner(), "Text", "Buy <b>now</b>").SetRich(true);
    const auto clicks = CountCalls(button.Clicked());
    // Tags of a rich text are not part of what is shown, so the label matches without them.
    for (const char* name : {"Buy", "Panel/Buy", "Buy now"}) driver.Tap(name);
    EXPECT_EQ(*clicks, 3);
    EXPECT_EQ(driver.Text("Buy"), "Buy now");
}

TEST_F(TestDriverTest, TapFailsIfPlayerCannotReachButton) {
    struct Case {
        std::string error;
        std::function<void(Node& panel, Button& buy)> change;
    };
    // Each change spoils a working button in one way. An image with alpha 0 still blocks touches,
    // whereas a canvas group with alpha 0 counts as faded out. Destroying just the button
    // component leaves an image that does nothing, while destroying its node leaves no Buy at all.
    const Case cases[] = {
        {"Canvas.Panel.Buy is covered by Canvas.Panel.Cover",
         [](Node& panel, Button&) {
             AddImage(panel, "Cover", {}, {300, 300});
         }},
        {"Canvas.Panel.Buy is covered by Canvas.Panel.Blocker",
         [](Node& panel, Button&) {
             AddImage(panel, "Blocker", {}, {300, 300}).Get<Image>()->SetAlpha(0);
         }},
        {"Canvas.Panel.Buy lets taps through",
         [](Node&, Button& buy) { buy.Owner().Get<Image>()->SetTapTarget(false); }},
        {"Canvas.Panel.Buy lets taps through",
         [](Node&, Button& buy) { buy.Owner().Add<CanvasGroup>().SetBlocksRaycasts(false); }},
        {"Canvas.Panel.Buy is switched off", [](Node&, Button& buy) { buy.SetInteractable(false); }},
        {"Canvas.Panel.Buy is switched off",
         [](Node& panel, Button&) { panel.Add<CanvasGroup>().SetInteractable(false); }},
        {"Canvas.Panel.Buy is faded out", [](Node& panel, Button&) { panel.Add<CanvasGroup>().SetAlpha(0); }},
        {"Canvas.Panel.Buy is off the screen",
         [](Node&, Button& buy) {
             // The button's centre lands at x = 320 + 500 = 820 on a screen 640 wide.
             buy.Owner().SetAnchoredPosition({500, 0});
         }},
        {"Canvas.Panel.Buy is cut off by Canvas.Panel",
         [](Node& panel, Button& buy) {
             panel.Add<ClipRect>();
             // The button spans 480 to 560 above the panel's centre and the panel ends at 500. A
             // strip of 20 units stays visible, but the button's middle is cut off.
             buy.Owner().SetAnchoredPosition({0, 520});
         }},
        {"Buy is inactive", [](Node& panel, Button&) { panel.SetActive(false); }},
        {"there is no Buy", [](Node&, Button& buy) { Destroy(buy.Owner()); }},
        {"several objects are called Buy:\n  Canvas.Panel.Buy\n  Canvas.Panel.Buy",
         [](Node& panel, Button&) { AddButton(panel, "Buy"); }},
        {"Canvas.Panel.Buy does nothing when touched", [](Node&, Button& buy) { Destroy(buy); }},
    };
    for (const Case& c : cases) {
        Node& panel = AddImage(canvas, "Panel", {}, {600, 1000});
        Button& buy = AddButton(panel, "Buy");
        const auto clicks = CountCalls(buy.Clicked());
        c.change(panel, buy);
        EXPECT_EQ(ErrorOf([&] { driver.Tap("Buy"); }), c.error);
        // The counter is shared, so it can be read even if the case has destroyed the button.
        EXPECT_EQ(*clicks, 0) << c.error;
        // Without this, the next case would find more than one button called Buy.
        Destroy(panel);
    }
}

TEST_F(TestDriverTest, SeesOnlyVisibleTextsAndObjects) {
    Node& panel = Add(canvas, "Panel", {}, {100, 100});
    AddLabel(panel, "Text", "Hello");
    EXPECT_TRUE(driver.Sees("Hello"));
    EXPECT_TRUE(driver.Sees("Panel/Text"));
    // Part of a text is not enough; the whole text has to match.
    EXPECT_FALSE(driver.Sees("Hell"));
    panel.SetAnchoredPosition({600, 0});
    EXPECT_FALSE(driver.Sees("Hello"));
    panel.SetAnchoredPosition({});
    panel.Add<CanvasGroup>().SetAlpha(0);
    EXPECT_FALSE(driver.Sees("Hello"));
    EXPECT_FALSE(driver.Sees("Panel/Text"));
}

TEST_F(TestDriverTest, SavesPictureOfTheScreen) {
    AddImage(canvas, "Area", {}, {100, 100}).Get<Image>()->SetColor({1, 0, 0, 1});
    driver.Step();
    // The process number keeps test processes that run side by side from writing to the same file.
    const std::filesystem::path file = testing::TempDir() + "driver-" + std::to_string(getpid()) + ".png";
    driver.SavePicture(file, true);
    const Pixels picture = driver.Picture();
    // This is the middle of the screen, where the red square lies.
    EXPECT_EQ(picture.At(320, 568), Color32(255, 0, 0));
    EXPECT_GT(std::filesystem::file_size(file), 100u);
    std::filesystem::remove(file);
}

}  // namespace
}  // namespace engine
