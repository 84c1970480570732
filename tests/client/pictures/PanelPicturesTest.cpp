#include "client/app/PanelPictures.h"

#include <set>

#include "client/core/PanelsManager.h"
#include "framework/ui/PanelsPrefabSettings.h"
#include "game/localdata/LocalDataManager.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

struct Phone {
    int width;
    int height;
    engine::Border insets;
};

class PanelPicturesTest : public GameOnDevice,
                          public testing::WithParamInterface<std::tuple<Phone, const char*>> {
protected:
    PanelPicturesTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {
        const Phone& phone = std::get<Phone>(GetParam());
        screen = {phone.width, phone.height};
        Start();
        driver->Get<engine::Display>().SetSafeInsets(phone.insets);
    }
};

TEST(PanelPictures, ShowEveryPanel) {
    std::set<std::string> shown;
    for (const PanelPicture& picture : PanelPictures())
        shown.insert(framework::ToTemplateName(engine::EnumName(picture.type)));
    for (const auto& file : std::filesystem::directory_iterator("content/panels"))
        EXPECT_TRUE(shown.contains(file.path().stem())) << file.path() << " has no picture";
}

TEST_P(PanelPicturesTest, HaveNoFlaws) {
    const LetPass letPass = [this](float seconds) { driver->Step(1, seconds); };
    GameServices::LocalData()->preferredLanguage.Set(std::get<const char*>(GetParam()));
    for (const PanelPicture& picture : PanelPictures()) {
        SCOPED_TRACE(picture.Name());
        GoHome(letPass);
        Open(picture, letPass);
        auto& panel = *PanelsManager::GetShowedPanel<GamePanel>(picture.type);
        for (const std::string& flaw : engine::FindFlaws(panel.Owner())) ADD_FAILURE() << flaw;
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, PanelPicturesTest,
                         testing::Combine(testing::Values(Phone{720, 1280, {}},
                                                          Phone{1080, 2340, {.top = 110, .bottom = 70}}),
                                          testing::Values("en", "de", "pl")));

}  // namespace
}  // namespace client
