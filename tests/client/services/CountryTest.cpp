/*
 * Leads a new player through the privacy policy and the guest login and checks the country sent
 * when the account is created. The request must not be made before the player has agreed, so the
 * test looks at the server's tasks before the first tap.
 */
#include "client/core/PanelsManager.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"

namespace client {
namespace {

class CountryTest : public GameOnDevice {
protected:
    // The address of the country lookup is replaced by that of the test server, which makes the
    // answer predictable.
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

TEST_F(CountryTest, NewPlayerGetsTheCountryWhereTheDeviceIs) {
    Start();
    Until([] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::PrivacyPolicy); });
    driver->Wait(1);
    EXPECT_EQ(server.Tasks(), std::vector<std::string>()) << "nothing is sent before the player has agreed";
    Accept(PanelType::PrivacyPolicy, "Accept");
    Accept(PanelType::SocialLogin, "Content/Guest");
    Until([] { return GameServices::LocalData()->HasToken(); });
    const auto requests = SentRequests(server, "unlogged/createplayer");
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(server::Text(server::At(requests[0], {"country_code"})), "GB");
}

}  // namespace
}  // namespace client
