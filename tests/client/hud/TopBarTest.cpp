#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

class TopBarTest : public GameOnDevice {
protected:
    TopBarTest() {
        Write("panels/main.json", R"({"template": "gallery/gallery", "active": false,
            "GalleryPanel": {"_settings": {"_showsTopMenu": true}}})");
        Write("panels/shop.json", "{}");
        Start();
        Until([this] { return driver->Sees("TopBar"); });
        driver->Wait(1.5f);
    }
};

TEST_F(TopBarTest, ShowsWhatThePlayerHas) {
    driver->SavePicture(testing::TempDir() + "top_bar.png");
    EXPECT_EQ(driver->Text("TopBar/Bar/Level/Name"), "Wren");
    EXPECT_EQ(driver->Text("TopBar/Bar/Avatar/Level"), "24");
    EXPECT_EQ(driver->Text("TopBar/Bar/Energy"), "74/100");
    EXPECT_EQ(driver->Text("TopBar/Bar/Gems"), "1280");
    EXPECT_EQ(driver->Text("TopBar/Bar/Shields"), "3");
}

}  // namespace
}  // namespace client
