/*
 * Links the player's game account with outside sign-in services through the account panel, and
 * covers failures, conflicts with another player, logging out and taking over a profile picture.
 * The fixture starts the game, gives the device a user for each service and opens the panel. The
 * tests then choose how a sign-in ends or change the server's world, tap a button, and compare
 * what the screen shows with the player data in the game. Most waits are for a visible change,
 * because the answers arrive while the game goes on running.
 */
#include "engine/canvas/Image.h"
#include "framework/services/social/FacebookFactory.h"
#include "framework/services/social/IFacebook.h"
#include "tests/client/account/AccountFixture.h"

namespace client {
namespace {

using game::model::Player;
using platform::SignInOutcome;

/// A device whose user has accounts with outside services.
class AccountManagementTest : public AccountFixture {
protected:
    // The base constructor has already started the game and reached the home screen, so the
    // services and the panel can be used here.
    AccountManagementTest() {
        SignInElsewhere();
        Open(PanelType::AccountManagement);
    }
    // Sets up the outside accounts and the Facebook service for the running game. It must be
    // called again after each `GoHome`, which starts the game anew. It doesn't link anything to
    // the player.
    void SignInElsewhere() {
        outside->socialNetwork.SetAccount(
            platform::SocialProfile{.userId = "otto",
                                    .name = "Otto",
                                    .email = {},
                                    .pictureAddress = server.HttpUrl() + "avatars/1002.png",
                                    .friendIds = {}});
        outside->gamesSignIn.SetUser("mira");
        // Create the service only if there is none yet, because the function also runs after a
        // restart.
        if (!GameServices::GetService<framework::IFacebook>()) framework::FacebookFactory::Create();
        GameServices::GetService<framework::IFacebook>()->Initialize();
        driver->Wait(0.5f);
    }
    // Takes the player's method for one platform, such as `&Player::IsConnectedToFacebook`. The
    // result is also false while there is no player data.
    static bool IsLinked(bool (Player::*platform)() const) {
        const auto* const player = GameServices::Data(&game::model::Root::player);
        return player && (player->*platform)();
    }
    static bool IsLoggedIn() { return GameServices::GetService<framework::IFacebook>()->IsLoggedIn(); }
    /// Expects an error message after a tap on `button`, and that the player can try again.
    void ExpectFailure(const std::string& button, const std::string& text, float seconds = 1) {
        UntilReloaded();
        driver->Tap(button);
        EXPECT_TRUE(driver->Sees("AccountManagement/Loading/Cover"));
        driver->Wait(seconds);
        EXPECT_TRUE(driver->Sees(text)) << button;
        driver->SavePicture(testing::TempDir() + "not-linked.png");
        // The cover must be gone again, or the player couldn't tap the button for another attempt.
        EXPECT_FALSE(driver->Sees("AccountManagement/Loading/Cover"));
        // Wait until the message has disappeared. The next call may look for the same text and
        // would otherwise take this old message for a new one.
        Until([this, &text] { return !driver->Sees(text); }, 0.05f);
    }
};

TEST_F(AccountManagementTest, LinkedAccountLogsThePlayerInAgainAfterLoggingOut) {
    EXPECT_FALSE(driver->Sees("Sign out"));
    driver->Tap("Facebook/Connect");
    Until([this] { return driver->Sees("Sign out"); });
    EXPECT_TRUE(driver->Sees("Facebook/Connected"));
    EXPECT_TRUE(IsLinked(&Player::IsConnectedToFacebook));
    driver->SavePicture(testing::TempDir() + "linked.png");

    GoHome();
    SignInElsewhere();
    EXPECT_TRUE(IsLoggedIn()) << "still logged in after the restart";
    Open(PanelType::AccountManagement);
    // Makes sure that something is scheduled before signing out. Otherwise the wait for an empty
    // list below would prove nothing.
    EXPECT_FALSE(outside->notifications.Scheduled().empty());
    driver->Tap("Sign out");
    Until([] { return Shown(PanelType::SocialLogin); });
    EXPECT_FALSE(IsLoggedIn());
    EXPECT_FALSE(GameServices::LocalData()->HasToken());
    Until([this] { return outside->notifications.Scheduled().empty(); });

    driver->Wait(0.6f);
    driver->Tap("SocialLogin/Window/Content/Facebook");
    Until([] { return Shown(PanelType::Main) && !Shown(PanelType::Loading); });
    // The token was deleted on signing out, so the player can only be found through the Facebook
    // account linked above.
    EXPECT_EQ(GameServices::Data(&game::model::Root::player, &Player::id), WREN);
}

TEST_F(AccountManagementTest, FailedSignInShowsAnErrorAndCanBeRepeated) {
    constexpr const char* NO_FACEBOOK = "cannot connect with Facebook";
    // Each outcome is tried with both buttons, so four failures follow one another in the same
    // open panel, and none may block the next attempt.
    for (const SignInOutcome failure : {SignInOutcome::Cancelled, SignInOutcome::Fails}) {
        outside->socialNetwork.SetSignIn(failure);
        outside->gamesSignIn.SetSignIn(failure);
        ExpectFailure("Facebook/Connect", NO_FACEBOOK);
        ExpectFailure("Platform/Connect", "cannot connect");
    }
    outside->socialNetwork.SetSignIn(SignInOutcome::NeverAnswers);
    // No answer ever comes here, so the game has to give up by itself. The message must be visible
    // after 21 seconds instead of the usual one.
    ExpectFailure("Facebook/Connect", NO_FACEBOOK, 21);

    outside->socialNetwork.SetSignIn(SignInOutcome::Works);
    driver->Tap("Facebook/Connect");
    Until([this] {
        // Wait for the cover to go, too: the next step uses another button of this panel and
        // expects the cover to appear anew.
        return driver->Sees("Facebook/Connected") && !driver->Sees("AccountManagement/Loading/Cover");
    });

    outside->gamesSignIn.SetUser("");
    outside->gamesSignIn.SetSignIn(SignInOutcome::Works);
    ExpectFailure("Platform/Connect", "cannot connect");
}

TEST_F(AccountManagementTest, AccountOfAnotherPlayerIsLinkedOnlyAfterConfirmation) {
    // Gives player 1002 the same account that `SignInElsewhere` set for this device, "mira", so
    // that linking it causes a conflict and the game asks first.
    server.With([](server::World& world) { world.Enter(1002).outsideAccounts.insert("google:mira"); });
    driver->Tap("Platform/Connect");
    WaitFor(PanelType::Confirm);
    driver->SavePicture(testing::TempDir() + "move.png");
    driver->Tap("Confirm/Window/Content/Buttons/No");
    driver->Wait(0.5f);
    // Declining must leave the player without a link. The second attempt below then starts from
    // the same state and differs only in the answer.
    EXPECT_FALSE(IsLinked(&Player::IsConnectedToGooglePlay));

    driver->Tap("Platform/Connect");
    WaitFor(PanelType::Confirm);
    driver->Tap("Confirm/Window/Content/Buttons/Yes");
    Until([this] { return driver->Sees("Platform/Connected"); });
    EXPECT_TRUE(IsLinked(&Player::IsConnectedToGooglePlay));
    EXPECT_TRUE(driver->Sees("Sign out"));
}

TEST_F(AccountManagementTest, PlayerCanChooseAnotherAccountAfterDecliningOne) {
    const auto takeAccounts = [](server::World& world) {
        // These are the two accounts of this device, "mira" and "otto", so both buttons lead to
        // the question whether to move the account.
        world.Enter(1002).outsideAccounts.insert({"google:mira", "facebook:otto"});
    };
    server.With(takeAccounts);
    constexpr std::pair<const char*, const char*> WAYS[] = {
        {"Platform/Connect", "cannot connect"}, {"Facebook/Connect", "cannot connect with Facebook"}};
    for (const auto& [button, text] : WAYS) {
        driver->Tap(button);
        WaitFor(PanelType::Confirm);
        driver->Tap("Confirm/Window/Content/Buttons/No");
        driver->Wait(0.5f);
        UntilReloaded();
    }
    // Both buttons let the player choose an account again.
    outside->socialNetwork.SetSignIn(SignInOutcome::Cancelled);
    outside->gamesSignIn.SetSignIn(SignInOutcome::Cancelled);
    // The error can only appear if a new sign-in is started. If the game had kept the declined
    // account, it would ask for confirmation again instead.
    for (const auto& [button, text] : WAYS) ExpectFailure(button, text);
}

TEST_F(AccountManagementTest, AccountIsNotLinkedToAPlayerWhoLogsInMeanwhile) {
    constexpr std::int64_t MIRA = 1002;
    driver->Tap("Facebook/Connect");
    // Another player logs in directly after the tap, while linking may still be under way.
    server.With([](server::World& world) { LogIn(world, world.Enter(MIRA)); });
    Until([] { return GameServices::Data(&game::model::Root::player, &Player::id) == MIRA; });
    // Leave time for a late result of the linking. Without this wait, the check could pass before
    // the result had a chance to reach the wrong player.
    driver->Wait(2);
    EXPECT_FALSE(IsLinked(&Player::IsConnectedToFacebook));
}

TEST_F(AccountManagementTest, PlayersPictureCanBeTakenFromTheSocialNetwork) {
    Open(PanelType::EditPlayer);
    EXPECT_FALSE(driver->Sees("Facebook/Take")) << "the player isn't logged in there";
    PanelsManager::GetShowedPanel<GamePanel>(PanelType::EditPlayer)->ForceClose();
    // Logs in to the social network directly, without the account panel. The picture needs only
    // this login, not a linked account.
    GameServices::GetService<framework::IFacebook>()->LoginWithFriends([](bool) {});
    Until([] { return IsLoggedIn(); });
    Open(PanelType::EditPlayer);
    driver->Tap("Facebook/Help");
    driver->SavePicture(testing::TempDir() + "picture.png");
    EXPECT_TRUE(driver->Sees("Facebook/Info"));
    driver->Tap("Facebook/Take");
    // Wait for the start of the upload before waiting for its end. Otherwise the second condition
    // could already hold before anything has begun.
    Until([this] { return driver->Sees("Player/Uploading"); });
    Until([this] { return !driver->Sees("Player/Uploading"); });
    const auto* const player = GameServices::Data(&game::model::Root::player);
    Until([player] { return ValueOf(player->avatarTimestamp) > 0; });
    const auto& picture = driver->Find("EditPlayer/Window/Content/Player/UserAvatar/Picture");
    Until([&picture] { return picture.Get<engine::Image>()->GetSprite()->name.ends_with(".png"); });
    EXPECT_EQ(picture.Get<engine::Image>()->GetSprite()->size, (engine::Vec2{256, 256}));

    const std::string current = picture.Get<engine::Image>()->GetSprite()->name;
    server.FailHttp("/api/uploadavatar/", {.status = 500});
    driver->Tap("Facebook/Take");
    // The new picture is shown first, before the server has accepted it. Only after seeing this
    // change does the comparison at the end prove that the game went back to the former picture.
    Until([&] { return picture.Get<engine::Image>()->GetSprite()->name != current; });
    UntilSeen("Your picture couldn't be sent.\nTry again later!");
    EXPECT_EQ(picture.Get<engine::Image>()->GetSprite()->name, current);
}

}  // namespace
}  // namespace client
