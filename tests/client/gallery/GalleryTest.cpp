/*
 * Runs the gallery scene in a driver and checks its widgets through taps, swipes, typed text and
 * visible labels. The fixture creates a new engine with a temporary data folder for each test,
 * loads the scene and switches it to English, because the tests find many widgets by their English
 * texts. A second fixture repeats the setup for several screens and searches all pages and their
 * windows for layout flaws in three languages.
 */
#include <gtest/gtest.h>

#include "client/app/ClientApp.h"
#include "client/core/GameServices.h"
#include "engine/canvas/Image.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/LoadScene.h"
#include "framework/ui/CloseWithDelay.h"
#include "framework/ui/TabsViewConstantNoScroll.h"
#include "game/localdata/LocalDataManager.h"
#include "tests/client/gallery/GalleryPopup.h"
#include "tests/client/gallery/GalleryRegistration.h"
#include "tests/driver/Driver.h"
#include "tests/driver/Flaws.h"
#include "tests/framework/core/TempFolder.h"
#include "tests/platform/RecordingSystem.h"

namespace client {
namespace {

void RegisterTypes(engine::TypeRegistry& types) {
    ClientApp::RegisterTypes(types);
    RegisterGallery(types);
}

struct Screen {
    int width = 720;
    int height = 1280;
    engine::Border insets;
};

/// Uses the gallery as a player would: tapping something that is covered or disabled fails.
class GalleryTest : public testing::Test {
protected:
    // The insets are set before the scene is loaded, so that its first layout already respects
    // them. The language can be set only after loading, because the scene's start component
    // registers the local data.
    explicit GalleryTest(const Screen& screen = {})
        : driver({.width = screen.width,
                  .height = screen.height,
                  .dataFolder = folder.path,
                  .registerTypes = RegisterTypes,
                  .contentFolders = {TEST_CONTENT}}) {
        driver.Get<engine::Display>().SetSafeInsets(screen.insets);
        engine::LoadScene("gallery");
        GameServices::LocalData()->preferredLanguage.Set("en");
        driver.Step(3);
    }

    void Open(const std::string& page) {
        driver.Tap("Menu/" + page);
        driver.Wait(0.3f);
    }

    // The order of these members matters: the driver's constructor reads the folder's path, and
    // the system needs the driver's engine. Destruction runs the other way, so the folder outlives
    // the engine.
    const framework::TempFolder folder;
    engine::Driver driver;
    platform::RecordingSystem system{driver.GetEngine()};
};

TEST_F(GalleryTest, ContentHasNoErrors) {
    std::vector<std::string> errors;
    // Everything except plain log messages counts as an error here, including warnings. The
    // listener refers to the local `errors`, so it has to be removed before the test returns.
    const int listener = engine::log::AddMainThreadListener([&](const engine::log::Message& message) {
        if (message.kind != engine::LogKind::Log) errors.push_back(message.text);
    });
    engine::CheckContent(driver.Get<engine::Resources>());
    driver.Step();
    engine::log::RemoveListener(listener);
    EXPECT_TRUE(errors.empty()) << errors.size() << " errors, reported above";
}

TEST_F(GalleryTest, ButtonsAndSwitchesAcceptTapsUnlessDisabled) {
    Open("Buttons");
    driver.Tap("Play");
    driver.Tap("Details");
    // Play and Details each count once. The taps further down have no expectation of their own:
    // they pass if the driver can reach the button, since `Tap` throws otherwise.
    EXPECT_EQ(driver.Text("Buttons/Title"), "Taps so far: 2");
    EXPECT_THROW(driver.Tap("Sold out"), engine::DriverError);
    driver.Tap("English");
    driver.Tap("Deutsch");
    driver.Tap("Roll for me");
}

TEST_F(GalleryTest, TabsSwitchBetweenLists) {
    Open("Lists");
    EXPECT_TRUE(driver.Sees("Mira"));
    // Scrolling the first list before the switch shows that a moved list doesn't disturb the next
    // tab, which is then swiped sideways.
    driver.Swipe("Players/Card/View", {0, 600});
    driver.Wait(1);
    driver.Tap("Tabs/Items");
    driver.Wait(0.5f);
    driver.Swipe("Items/Card/View", {-400, 0});
    driver.Wait(1);
    EXPECT_TRUE(driver.Sees("Chest of gems"));
    EXPECT_FALSE(driver.Sees("Mira"));
}

TEST_F(GalleryTest, SentMessageShowsTypedTagsAsText) {
    Open("Forms");
    driver.Tap("Line/Message");
    driver.Type("Me <b>too</b>!");
    driver.Tap("Send");
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("Me <b>too</b>!")) << "tags that players type are shown as text";
}

TEST_F(GalleryTest, DropdownShowsTheChoiceAndClosesOnATapOutside) {
    Open("Forms");
    EXPECT_EQ(driver.Text("Joining/Dropdown"), "Otter");
    driver.Tap("Joining/Dropdown");
    driver.Tap("Heron");
    EXPECT_EQ(driver.Text("Joining/Dropdown"), "Heron");
    // The list is opened a second time, because choosing an entry has already closed it. Owl is an
    // entry that wasn't chosen, so it is visible only while the list is open.
    driver.Tap("Joining/Dropdown");
    driver.Tap("List/Outside");
    EXPECT_FALSE(driver.Sees("Owl"));
    driver.SavePicture(testing::TempDir() + "gallery_forms.png");
}

TEST_F(GalleryTest, DialogBlocksThePageUntilItIsAnswered) {
    Open("Panels");
    driver.Tap("Buy it");
    driver.Wait(0.5f);
    // The menu button is covered by the dialog, so the driver refuses the tap. After Cancel, the
    // tap on the page's own button has to work again.
    EXPECT_THROW(driver.Tap("Menu/Buttons"), engine::DriverError);
    driver.Tap("Cancel");
    driver.Wait(0.5f);
    EXPECT_FALSE(driver.Sees("Cancel"));
    driver.Tap("Earn 7");
    EXPECT_EQ(driver.Text("ProgressBar/Label"), "69 / 100");
}

TEST_F(GalleryTest, CardsGrowWithTheirContent) {
    Open("Layout");
    engine::Node& card = driver.Find("Growing");
    // The height is copied, while `card` stays a reference to the live node and gives the new size
    // after the taps. Four added entries have to make the card exactly 108 units higher.
    const float height = card.Size().y;
    for (int i = 0; i < 4; ++i) driver.Tap("Add");
    driver.Step();
    EXPECT_EQ(card.Size().y, height + 108);
}

TEST_F(GalleryTest, DieLandsOnTheChosenFace) {
    Open("Motion");
    // The 5 comes twice, so that a roll to the face that is already on top is covered too.
    for (const int face : {2, 5, 5}) {
        driver.Tap("Faces/To" + std::to_string(face));
        driver.Wait(2);
        EXPECT_EQ(driver.Text("Sum/Result"), "Points: " + std::to_string(face));
        EXPECT_EQ(driver.Find<engine::Image>("Die/Body").GetSprite()->name,
                  "icons/dice_" + std::to_string(face));
    }
    // The page is left without waiting for this roll, and the result must be there on return. The
    // last tap checks that the die still accepts a roll after the interruption.
    driver.Tap("Faces/To1");
    Open("Buttons");
    Open("Motion");
    EXPECT_EQ(driver.Text("Sum/Result"), "Points: 1") << "leaving the page ends the roll";
    driver.Tap("Faces/To3");
}

TEST_F(GalleryTest, CounterCountsEachArrivingPiece) {
    Open("Motion");
    driver.Tap("Buttons/Gems");
    // Read right after the tap, before the pieces of this round have arrived. The second tap
    // starts another round while the first is still under way, and both have to be counted in the
    // final 400.
    EXPECT_EQ(driver.Text("Stage/Gems/Label"), "380");
    driver.Tap("Buttons/Gems");
    driver.Wait(3);
    EXPECT_EQ(driver.Text("Stage/Gems/Label"), "400");
    // The icon has to be back at exactly its normal size once the last piece has arrived.
    EXPECT_EQ(driver.Find("Stage/Gems/Icon").LocalScale().x, 1);
}

TEST_F(GalleryTest, SavedPhotoShowsTheHero) {
    Open("Motion");
    // Scrolls the page so that the camera button can be reached, since the driver doesn't tap what
    // is out of view.
    driver.Swipe("Stage/Chest", {0, 500});
    driver.Wait(1);
    driver.Tap("Hero/Buttons/Camera");
    driver.Step();
    EXPECT_TRUE(driver.Sees("Frame/Photo"));
    const auto file = engine::ReadFile(folder.path / "photo.png");
    ASSERT_TRUE(file);
    const auto photo = engine::DecodePicture(std::as_bytes(std::span(*file)));
    ASSERT_TRUE(photo);
    // Photos are 320 pixels wide, so this compares the pixel at (160, 160) with the corner. An
    // empty picture would have the same color at both places.
    const int middle = photo->width / 2;
    EXPECT_NE(photo->At(middle, middle), photo->At(0, 0)) << "the hero differs from the background";
}

class GalleryScreensTest : public GalleryTest, public testing::WithParamInterface<Screen> {
protected:
    GalleryScreensTest() : GalleryTest(GetParam()) {}

    void Check(engine::Node& node) {
        // These steps cover more time than the 0.18 seconds of a popup's movement, so flaws are
        // searched in the final layout and not in a half-faded window. Failures are added without
        // ending the test, so one run reports the flaws of all pages.
        driver.Step(4, 0.3f);
        for (const std::string& flaw : engine::FindFlaws(node))
            ADD_FAILURE() << GameServices::LocalData()->preferredLanguage.Get() << ": " << flaw;
    }

    /// Checks all popups and messages that can open on this page.
    void CheckWindows(engine::Node& page) {
        // Closed popups are inactive, so the search has to include inactive nodes. Each one is
        // closed again before the next opens, because it would otherwise lie over the others.
        for (GalleryPopup* popup : page.GetAllInChildren<GalleryPopup>(true)) {
            popup->Open();
            Check(popup->Owner());
            popup->Close();
            driver.Wait(0.5f);
        }
        for (framework::CloseWithDelay* message : page.GetAllInChildren<framework::CloseWithDelay>(true)) {
            message->Owner().SetActive(true);
            Check(message->Owner());
            message->Owner().SetActive(false);
        }
    }
};

TEST_P(GalleryScreensTest, EverythingFitsInEveryLanguage) {
    auto& pages = *driver.GetScene().FindFirst<framework::TabsViewConstantNoScroll>();
    // The language changes while the scene is running, so this also covers texts that are already
    // on display. The inner loop ends at the first index without a tab.
    for (const char* const language : {"en", "de", "pl"}) {
        GameServices::LocalData()->preferredLanguage.Set(language);
        for (int i = 0; framework::TabInstance* const tab = pages.GetTabByIndex(i); ++i) {
            pages.SwitchToTab(i);
            Check(driver.Find("Gallery"));
            CheckWindows(tab->TabRoot());
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, GalleryScreensTest,
                         testing::Values(Screen{720, 1280, {}},
                                         Screen{1080, 2340, {.top = 110, .bottom = 70}}));

}  // namespace
}  // namespace client
