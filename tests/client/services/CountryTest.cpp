#include "client/core/PanelsManager.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

class CountryTest : public GameOnDevice {
protected:
    CountryTest() : GameOnDevice(0) {
        Write("Vorlith/IpStackSettings.json",
              R"({"asset": "IpStackSettings", "accessKey": "key", "url": ")" + server.HttpUrl() + R"("})");
    }

    void Accept(PanelType panel, std::string_view button) {
        Until([panel] { return PanelsManager::GetShowedPanel<GamePanel>(panel); });
        driver->Wait(1);
        driver->Tap(button);
    }
};

TEST_F(CountryTest, ANewPlayerComesFromWhereTheDeviceIs) {
    Start();
    Accept(PanelType::PrivacyPolicy, "Accept");
    Accept(PanelType::SocialLogin, "Content/Guest");
    Until([] { return GameServices::LocalData()->HasToken(); });
    std::string country;
    for (const server::Json& request : server.Requests())
        if (server::Text(server::At(request, {"task"})) == "unlogged/createplayer")
            country = server::Text(server::At(request, {"country_code"}));
    EXPECT_EQ(country, "GB");
}

}  // namespace
}  // namespace client
