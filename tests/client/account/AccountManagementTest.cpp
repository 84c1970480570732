#include "engine/canvas/Image.h"
#include "framework/services/social/IFacebook.h"
#include "framework/services/social/ISocialLoginManager.h"
#include "tests/client/account/AccountFixture.h"

namespace client {
namespace {

/// Signs in whoever asks.
struct Facebook final : framework::IFacebook {
    bool IsLoggedIn() const override { return isLoggedIn; }
    std::string UserId() const override { return isLoggedIn ? "otto" : ""; }
    std::string Token() const override { return "secret"; }
    void LoginWithFriends(std::function<void(bool)> onFinished) override {
        isLoggedIn = true;
        onFinished(true);
    }
    void LogOut() override { isLoggedIn = false; }
    void GetProfilePicture(std::function<void(std::shared_ptr<const engine::Pixels>)> onReceived,
                           framework::ProfilePictureType) override {
        onReceived(std::make_shared<engine::Pixels>(400, 300, engine::Color32{30, 200, 60, 255}));
    }

    bool isLoggedIn = false;
};

struct PlayGames final : framework::ISocialLoginManager {
    std::string AuthorizedUserId() const override { return "mira"; }
    void Login(std::function<void(bool)> onFinished) override { onFinished(true); }
};

class AccountManagementTest : public AccountFixture {
protected:
    AccountManagementTest() {
        GameServices::AddService<framework::IFacebook>(&facebook);
        GameServices::AddService<framework::ISocialLoginManager>(&games);
        Open(PanelType::AccountManagement);
    }
    static bool IsLinked(bool (game::model::Player::*platform)() const) {
        const auto* const player = GameServices::Data(&game::model::Root::player);
        return player && (player->*platform)();
    }

    Facebook facebook;
    PlayGames games;
};

TEST_F(AccountManagementTest, WhoHasLinkedAnAccountCanLogOut) {
    EXPECT_FALSE(driver->Sees("Log out"));
    driver->Tap("Facebook/Connect");
    Until([this] { return driver->Sees("Log out"); });
    EXPECT_TRUE(driver->Sees("Facebook/Connected"));
    EXPECT_TRUE(IsLinked(&game::model::Player::IsConnectedToFacebook));
    driver->SavePicture(testing::TempDir() + "linked.png");

    driver->Tap("Log out");
    Until([] { return Shown(PanelType::SocialLogin); });
    EXPECT_FALSE(facebook.isLoggedIn);
    EXPECT_FALSE(GameServices::LocalData()->HasToken());
}

TEST_F(AccountManagementTest, AnAccountOfSomebodyElseMovesOnlyWhenThePlayerAgrees) {
    server.With([](server::World& world) { world.Enter(1002).outsideAccounts.insert("google:mira"); });
    driver->Tap("Platform/Connect");
    WaitFor(PanelType::Confirm);
    driver->SavePicture(testing::TempDir() + "move.png");
    driver->Tap("Confirm/Window/Content/Buttons/No");
    driver->Wait(0.5f);
    EXPECT_FALSE(IsLinked(&game::model::Player::IsConnectedToGooglePlay));

    driver->Tap("Platform/Connect");
    WaitFor(PanelType::Confirm);
    driver->Tap("Confirm/Window/Content/Buttons/Yes");
    Until([this] { return driver->Sees("Platform/Connected"); });
    EXPECT_TRUE(IsLinked(&game::model::Player::IsConnectedToGooglePlay));
}

TEST_F(AccountManagementTest, ThePictureOfTheOtherAccountComesIntoTheGame) {
    Open(PanelType::EditPlayer);
    EXPECT_FALSE(driver->Sees("Facebook/Take")) << "nobody is logged in there";
    PanelsManager::GetShowedPanel<GamePanel>(PanelType::EditPlayer)->ForceClose();
    facebook.isLoggedIn = true;
    Open(PanelType::EditPlayer);
    driver->Tap("Facebook/Help");
    driver->SavePicture(testing::TempDir() + "picture.png");
    EXPECT_TRUE(driver->Sees("Facebook/Info"));
    driver->Tap("Facebook/Take");
    EXPECT_TRUE(driver->Sees("Player/Uploading"));
    Until([this] { return !driver->Sees("Player/Uploading"); });
    const auto* const player = GameServices::Data(&game::model::Root::player);
    Until([player] { return ValueOf(player->avatarTimestamp) > 0; });
    const auto& picture = driver->Find("EditPlayer/Window/Content/Player/UserAvatar/Picture");
    Until([&picture] { return picture.Get<engine::Image>()->GetSprite()->name.ends_with(".png"); });
    EXPECT_EQ(picture.Get<engine::Image>()->GetSprite()->size, (engine::Vec2{256, 256}));
}

}  // namespace
}  // namespace client
