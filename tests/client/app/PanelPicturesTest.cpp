/*
 * Opens the panels from the list of pictures on two screen sizes and in three languages, and
 * reports the flaws found in them. A separate test compares that list with the files in
 * content/panels, so that a new panel can't be left out unnoticed. Each picture is thus opened six
 * times, always from the home screen.
 */
#include "client/app/PanelPictures.h"

#include <set>

#include "client/core/PanelsManager.h"
#include "framework/ui/PanelsPrefabSettings.h"
#include "game/localdata/LocalDataManager.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

struct Screen {
    int width;
    int height;
    engine::Border insets;
};

class PanelPicturesTest : public GameOnDevice, public testing::WithParamInterface<Screen> {
protected:
    PanelPicturesTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {
        // The size is set before the start, while the insets are set on the display of the game
        // that has been started.
        screen = {GetParam().width, GetParam().height};
        Start();
        driver->Get<engine::Display>().SetSafeInsets(GetParam().insets);
    }
};

TEST(PanelPictures, ShowEveryPanel) {
    std::set<std::string> shown;
    for (const PanelPicture& picture : PanelPictures())
        shown.insert(framework::ToTemplateName(engine::EnumName(picture.type)));
    // The path is relative, so the test has to run in the folder that contains content. A file's
    // name without its extension must equal a template name.
    for (const auto& file : std::filesystem::directory_iterator("content/panels"))
        EXPECT_TRUE(shown.contains(file.path().stem())) << file.path() << " has no picture";
}

TEST_P(PanelPicturesTest, HaveNoFlawsInAnyLanguage) {
    const LetPass letPass = [this](float seconds) { driver->Step(1, seconds); };
    for (const PanelPicture& picture : PanelPictures()) {
        for (const char* const language : {"en", "de", "pl"}) {
            SCOPED_TRACE(picture.Name() + " in " + language);
            GoHome(letPass);
            // The language is set before the panel opens, so the panel is built with it.
            GameServices::LocalData()->preferredLanguage.Set(language);
            Open(picture, letPass);
            auto& panel = *PanelsManager::GetShowedPanel<GamePanel>(picture.type);
            // Reports each flaw as a failure of its own and goes on, so one run covers the
            // remaining panels, too.
            for (const std::string& flaw : engine::FindFlaws(panel.Owner())) ADD_FAILURE() << flaw;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, PanelPicturesTest,
                         testing::Values(Screen{720, 1280, {}},
                                         Screen{1080, 2340, {.top = 110, .bottom = 70}}));

}  // namespace
}  // namespace client
