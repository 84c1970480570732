/*
 * Plays the way into the game against a test server, from the first launch to the home screen, and
 * the cases in which login, maintenance or an update keeps players out. A test scripts the answers
 * or outages on `server`, starts or restarts the game, lets `driver` and `Until` move it on, and
 * then compares the panels, the requests sent and the stored local data. Order matters throughout:
 * an override has to be set before the request that it is meant for, and `ForgetRequests` sets the
 * point from which `Sent` counts. Waits often come in pairs, first for the old screen to go and
 * then for the new one, because a single wait could be met by the old state.
 */
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "framework/core/DeviceInfo.h"
#include "framework/core/GameVersion.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/social/ISocialLogin.h"
#include "framework/services/social/ISocialLoginManager.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/GameSettings.h"
#include "game/model/Player.h"
#include "game/model/Rewards.h"
#include "server/Happenings.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"
#include "tests/program/ExpectedExceptions.h"

namespace client {
namespace {

using game::model::GameState;

/// Tests the screens on the way into the game, and those that players see when they can't play.
class StartScreensTest : public GameOnDevice {
protected:
    using GameOnDevice::GameOnDevice;

    // A panel that is still fading out counts as shown, so waiting for `!Shows(...)` also waits
    // for the end of the fade.
    static bool Shows(PanelType type) { return PanelsManager::GetShowedPanel<GamePanel>(type); }
    /// Looks for layout flaws in all languages and saves screenshots.
    void CheckLayout(std::string_view root, const std::string& name) {
        // Kept because the loop ends with "en" in the settings. The last line puts the former
        // language back, so that the rest of the test isn't affected.
        const std::string language = GameServices::LocalData()->preferredLanguage.Get();
        for (const char* const one : {"de", "pl", "en"}) {
            GameServices::LocalData()->preferredLanguage.Set(one);
            // Lets the game run briefly after the change, so that the flaws and the picture belong
            // to this language and not to the one before.
            driver->Wait(0.1f);
            const auto flaws = engine::FindFlaws(driver->Find(root));
            EXPECT_TRUE(flaws.empty()) << name << " in " << one << ": " << testing::PrintToString(flaws);
            Save(name + "-" + one);
        }
        GameServices::LocalData()->preferredLanguage.Set(language);
    }
    // The height of the screen is part of the name, so a test that runs on two screen sizes
    // doesn't overwrite its own pictures. On a screen of 1080 x 2340, `CheckLayout` with "privacy"
    // leads to "privacy-de-2340.png" for German.
    void Save(const std::string& name) {
        driver->SavePicture(testing::TempDir() + name + "-" + std::to_string(screen.y) + ".png");
    }
    void GoHome() {
        // The main panel can be up while the loading screen still covers it, so both conditions
        // are needed. After a restart, the old main panel may satisfy them at once. Tests that
        // need the new start must wait for a sign of it first.
        Until([] { return Shows(PanelType::Main) && !Shows(PanelType::Loading); });
        driver->Wait(0.5f);
    }
    static void Raise(GameState state) { game::model::RaiseEvent<game::model::GameStateEventData>(state); }
};

/// The first start on a new device.
class FirstStartTest : public StartScreensTest {
protected:
    FirstStartTest() : StartScreensTest(0) {
        // The list and the file written next must name the same picture. The first test below
        // looks for it in the folder of installed assets.
        Write("bundles_included.json", R"([{"Id": 171, "Quality": 50, "FileName": "i_honey_1.png"}])");
        Write("bundles_included/i_honey_1.png", "a picture");
    }

    void AcceptPrivacyPolicy() {
        Until([] { return Shows(PanelType::PrivacyPolicy); });
        // Buttons ignore taps for a moment after they appear, so the tap has to wait until the
        // panel has settled.
        driver->Wait(0.6f);
        driver->Tap("Accept");
        WaitForSignInScreen();
    }
    // `where` is handed on to `Until`, so that a failed wait points to the calling test and not to
    // this helper.
    void WaitForSignInScreen(Where where = Where::current()) {
        Until([] { return Shows(PanelType::SocialLogin); }, where);
        driver->Wait(0.6f);
    }
    // Needs a sign-in screen that is open and has settled. It returns as soon as the token is
    // stored, which can be well before the game has started; `WaitForGuest` waits for the rest.
    void PlayAsGuest() {
        driver->Tap("Content/Guest");
        Until([] { return GameServices::LocalData()->HasToken(); });
    }
    // A new guest lands on the choice of a guild instead of the main panel, so `GoHome` can't be
    // used for guests.
    static bool HasGuestStarted() {
        return Shows(PanelType::ChooseGuildPanelV2) && !Shows(PanelType::Loading);
    }
    std::int64_t WaitForGuest() {
        // The id is read only after the start is complete, because the player's data may not have
        // arrived before. Nothing is tapped here, so after a second `Start` this succeeds only if
        // the stored token still works.
        Until(HasGuestStarted);
        return GameServices::Data(&game::model::Root::player, &game::model::Player::id);
    }
};

TEST_F(FirstStartTest, AsksForConsentInstallsPicturesAndCreatesAGuest) {
    for (const bool isTall : {true, false}) {
        screen = isTall ? Screen{1080, 2340} : Screen{};
        // In the second round, the data of the first guest must go. With its token and consent
        // still stored, the game would skip the screens that this test examines.
        if (driver) GameServices::LocalData()->ClearAll();
        Start();
        Save("loading-first");
        driver->Wait(0.5f);
        Save("loading-title");
        Until([] { return Shows(PanelType::PrivacyPolicy); });
        driver->Wait(1);
        CheckLayout("PrivacyPolicy", "privacy");
        EXPECT_EQ(server.Tasks().size(), 0u) << "nothing is sent before the player agrees";
        // The back key must not get past the question: both taps that follow still need the
        // buttons of this panel.
        driver->PressBack();
        driver->Tap("Policy");
        EXPECT_EQ(system->opened, std::vector<std::string>{"https://tarnwick.example/privacy"});
        driver->Tap("Accept");
        Until([] { return Shows(PanelType::SocialLogin); });
        driver->Wait(1);
        CheckLayout("SocialLogin", "login");
        EXPECT_FALSE(driver->Sees("AppleId"));
        // The picture has to be installed by the time the sign-in screen is up, so before there is
        // any player.
        EXPECT_TRUE(std::filesystem::exists(folder.path / "data/assets_installed/i_honey_1.png"));

        driver->Tap("Content/Guest");
        Until([] { return GameServices::LocalData()->HasToken(); });
        Until([] { return Shows(PanelType::ChooseGuildPanelV2); });
        driver->Wait(0.5f);
        EXPECT_FALSE(Shows(PanelType::Loading));
        Save("new-player");
        // Outstanding requests must be answered before the list is cleared. A late one would
        // otherwise count in the next round, which expects that nothing is sent before consent.
        UntilAnswered();
        server.ForgetRequests();
    }
}

TEST_F(FirstStartTest, ReopenedSignInScreenWaitsForThePlayer) {
    Start();
    AcceptPrivacyPolicy();
    // The connection must be gone before the tap, so that the attempt to play as a guest fails and
    // the game has to return to the sign-in screen.
    server.GoDown();
    driver->Wait(0.5f);
    driver->Tap("Content/Guest");
    // Waits for the screen to close first. Otherwise the wait after `ComeBack` could be met by the
    // old screen, before the game has reacted to the tap.
    Until([] { return !Shows(PanelType::SocialLogin); });
    server.ComeBack();
    Until([] { return Shows(PanelType::SocialLogin); });
    // Passes 1 s of game time (50 steps of 0.02 s) and at least 50 ms of real time, so that a
    // response could still arrive. If the game repeated the earlier tap by itself, the screen
    // would close or a token would appear here.
    for (int i = 0; i < 50; ++i) {
        driver->Step(1, 0.02f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(Shows(PanelType::SocialLogin));
    EXPECT_FALSE(GameServices::LocalData()->HasToken());
}

TEST_F(FirstStartTest, NoWaitingSignCoversTheLoadingScreen) {
    Start();
    AcceptPrivacyPolicy();
    // Holding the response keeps the game in the middle of creating the player for as long as the
    // test looks at it.
    server.OverrideResponse("unlogged/createplayer", {.isHeld = true});
    driver->Tap("Content/Guest");
    Until([this] { return IsTouchBlocked(); });
    // A sign that appears with a delay would escape a check made right after touches are blocked,
    // hence the extra time.
    driver->Wait(1.5f);
    EXPECT_TRUE(IsTouchBlocked());
    EXPECT_FALSE(driver->Sees("MessageBlocker/Area/Waiting"));
}

TEST_F(FirstStartTest, SignInLoadsThePlayerOfALinkedAccount) {
    constexpr std::int64_t MIRA = 1002;
    // The sign-in's own window pauses the game, which then starts again.
    const auto failToSignIn = [&](const char* alert) {
        // Counts from zero, so that one request for the settings means exactly one new start since
        // this tap. Starts of earlier rounds would spoil the comparison with 1.
        server.ForgetRequests();
        driver->Tap("GooglePlay");
        Until([&] { return driver->Sees(alert); });
        Until([&] { return Sent("unlogged/getpreconfig") == 1; });
        WaitForSignInScreen();
        UntilAnswered();
    };
    Start();
    AcceptPrivacyPolicy();
    // No account is signed in on this device.
    failToSignIn("cannot connect");
    Save("no-account");

    outside->gamesSignIn.SetUser("mira");
    failToSignIn("No player is linked to this account.");
    // Gives a wrongly triggered second restart time to show up. The two counts below still start
    // at the `ForgetRequests` inside `failToSignIn`, so the one restart that the sign-in's window
    // causes is included.
    driver->Wait(8);
    EXPECT_EQ(Sent("unlogged/loginbyplatformid"), 1u);
    EXPECT_EQ(Sent("unlogged/getpreconfig"), 1u) << "a refusal doesn't restart the game";

    // The player chooses another account.
    outside->gamesSignIn.SetUser("otto");
    // The server knows an account by the service and the user, so the user "otto" must be linked
    // as "google:otto". "mira" had no such link, which is why the attempt before was refused.
    server.With([](server::World& world) { world.Enter(MIRA).outsideAccounts.insert("google:otto"); });
    driver->Tap("GooglePlay");
    GoHome();
    EXPECT_EQ(GameServices::Data(&game::model::Root::player, &game::model::Player::id), MIRA);
}

TEST_F(FirstStartTest, SignInWorksEvenIfItsWindowPausesTheGame) {
    constexpr std::int64_t MIRA = 1002;
    server.With([](server::World& world) { world.Enter(MIRA).outsideAccounts.insert("google:mira"); });
    Start();
    outside->gamesSignIn.SetUser("mira");
    for (const float secondsBeforeAnswer : {0.0f, 0.05f, 0.3f}) {
        SCOPED_TRACE(secondsBeforeAnswer);
        AcceptPrivacyPolicy();
        driver->Tap("GooglePlay");
        // The game is left 0.8, 0.75 and 0.5 s after the tap in the three rounds, so the
        // interruption meets the sign-in at different stages.
        driver->Wait(0.8f - secondsBeforeAnswer);
        LeaveGameBriefly();
        GoHome();
        EXPECT_EQ(GameServices::Data(&game::model::Root::player, &game::model::Player::id), MIRA);
        // Removes the token and the consent. Otherwise the restart would lead straight home, and
        // `AcceptPrivacyPolicy` would wait in vain in the next round.
        GameServices::LocalData()->ClearAll();
        outside->gamesSignIn.SetUser("mira");
        GameServices::Gameplay()->gameActions.Restart();
    }
}

TEST_F(FirstStartTest, GuestStaysTheSameIfTheGameIsPausedDuringTheFirstLogin) {
    // Unlike `Shows`, this is false while the panel fades out.
    const auto isAsked = [] {
        return GameServices::GetService<PanelsManager>()->IsOpen(PanelType::SocialLogin);
    };
    const auto isCreating = [this] { return Sent("unlogged/createplayer") > 0; };
    // The moments of the interruption: right after the tap, once the request has been sent, and
    // once the token is stored. The second is the delicate one, because the server may already
    // have created a player whose token the game hasn't received.
    const std::function<bool()> moments[] = {[] { return true; }, isCreating,
                                             [] { return GameServices::LocalData()->HasToken(); }};
    Start();
    for (const auto& isMoment : moments) {
        SCOPED_TRACE(&isMoment - moments);
        AcceptPrivacyPolicy();
        // Has to come before the tap. Otherwise the request of an earlier round would make
        // `isCreating` true at once.
        server.ForgetRequests();
        driver->Tap("Content/Guest");
        // The question must count as closed right after the tap, so that `isAsked` can only mean a
        // new question once the game has been interrupted.
        EXPECT_FALSE(isAsked());
        Until(isMoment);
        LeaveGameBriefly();
        // Both outcomes are fine after the interruption: the game finishes the start by itself, or
        // it asks again. In the second case the test taps once more, as a player would.
        Until([&] { return HasGuestStarted() || isAsked(); });
        if (isAsked()) {
            driver->Wait(0.6f);
            driver->Tap("Content/Guest");
        }
        const std::int64_t guest = WaitForGuest();
        // Starts again with the stored data only. If the token belonged to another player than the
        // one just shown, the ids would differ.
        Start();
        EXPECT_EQ(WaitForGuest(), guest);
        GameServices::LocalData()->ClearAll();
        GameServices::Gameplay()->gameActions.Restart();
    }
}

TEST_F(FirstStartTest, GuestStaysTheSameIfTheKeyStoreFailsAtFirst) {
    const std::filesystem::path key = folder.path / "key";
    tests::ExpectExceptions();
    // The game can't create the key's file while there is a folder with its name.
    std::filesystem::create_directory(key);
    Start();
    AcceptPrivacyPolicy();
    PlayAsGuest();
    // `remove` also deletes a folder as long as it is empty. From here on the key's file can be
    // created, although the token has already been received.
    std::filesystem::remove(key);
    const std::int64_t guest = WaitForGuest();
    Start();
    EXPECT_EQ(WaitForGuest(), guest);
}

TEST_F(FirstStartTest, PlayerCanStartAgainAsAGuestIfTheKeyIsLost) {
    tests::ExpectExceptions();
    Start();
    AcceptPrivacyPolicy();
    PlayAsGuest();
    const std::int64_t guest = WaitForGuest();
    // Simulate a visit to the home screen, after which the game usually no longer offers to play as a guest.
    GameServices::LocalData()->showPlayAsAGuestButton.Set(false);
    // The game is stopped before its key is deleted, so that the next start has to cope with a
    // stored token that it can no longer read.
    Stop();
    std::filesystem::remove(folder.path / "key");
    Start();
    WaitForSignInScreen();
    PlayAsGuest();
    // The old guest can't be recovered without the key, so a new player with another id is the
    // expected result.
    EXPECT_NE(WaitForGuest(), guest);
}

TEST_F(FirstStartTest, PlayerCanStillPlayAsAGuestIfTheServerNeverRespondsToTheSignIn) {
    isServerSilent = true;
    Start();
    AcceptPrivacyPolicy();
    outside->gamesSignIn.SetUser("mira");
    server.OverrideResponse("unlogged/loginbyplatformid",
                            {.isSilent = true, .times = server::GameServer::ALWAYS});
    driver->Tap("GooglePlay");
    const auto hasChoice = [this] {
        return driver->Sees("Content/Guest") && driver->FindAll("SocialLogin/Busy").empty();
    };
    // Waits until the tap has taken effect and the choice is gone. Without this, the next wait
    // would be met at once by the screen as it was before the sign-in began.
    Until(std::not_fn(hasChoice));
    Until(hasChoice, 0.05f);
    driver->Wait(0.6f);
    driver->Tap("Content/Guest");
    Until([] { return Shows(PanelType::ChooseGuildPanelV2); });
}

TEST_F(FirstStartTest, GuestButtonAppearsEvenIfTheSettingsArriveLate) {
    const std::string settings = "unlogged/getpreconfig";
    // The first request for the settings gets a response without data, the second one the error
    // "busy", and the third one the normal response that brings the button. This is why three
    // requests are expected at the end.
    server.OverrideResponse(settings, {.isBare = true});
    server.OverrideResponse(settings, {.error = "busy", .from = 2});
    Start();
    AcceptPrivacyPolicy();
    EXPECT_FALSE(driver->Sees("Content/Guest"));
    Until([this] { return driver->Sees("Content/Guest"); }, 0.05f);
    PlayAsGuest();
    Until(HasGuestStarted);
    // A restart would request the settings again, so a higher count would reveal that the button
    // only came with a new start.
    EXPECT_EQ(Sent(settings), 3u) << "the game hasn't restarted";
}

TEST_F(FirstStartTest, PlayerCanTryAgainIfTheServerRespondsWithoutData) {
    // Each of the two responses lacks its data once. So the first two attempts each fail on one of
    // them and lead back to the sign-in screen, and the third succeeds.
    for (const char* const task : {"unlogged/getstaticdata", "unlogged/createplayer"})
        server.OverrideResponse(task, {.isBare = true});
    Start();
    AcceptPrivacyPolicy();
    for (int i = 0; i < 2; ++i) {
        driver->Tap("Content/Guest");
        Until([] { return !Shows(PanelType::SocialLogin); });
        Until([] { return Shows(PanelType::SocialLogin); }, 0.05f);
        driver->Wait(0.6f);
    }
    PlayAsGuest();
    Until(HasGuestStarted);
    // The first response had no static data. That they are here now shows that a later attempt has
    // requested them again instead of going on without them.
    EXPECT_TRUE(GameServices::Data(&game::model::Root::staticSkins));
}

TEST_F(FirstStartTest, OnlyDevelopersChooseTheServer) {
    using game::model::ServerType;
    constexpr auto asksForConsent = [] { return Shows(PanelType::PrivacyPolicy); };
    Start();
    Until(asksForConsent);
    GameServices::LocalData()->changeServer.Set(true);
    GameServices::Gameplay()->gameActions.Restart();
    // Waits for the old question to go. Otherwise the wait for it after the restart could be met
    // before the restart has begun.
    Until(std::not_fn(asksForConsent));
    // In a production build the setting must have no effect: no choice is offered, and the start
    // runs on to the question about privacy by itself.
    if (!framework::DeviceInfo::IsProdBuild) {
        driver->Wait(0.5f);
        driver->Tap("Servers/Dev");
    }
    Until(asksForConsent);
    EXPECT_EQ(GameServices::LocalData()->serverType.Get(),
              framework::DeviceInfo::IsProdBuild ? ServerType::Prod : ServerType::Dev);
}

/// The server has refused the login for a minute, so the player may sign in again.
class RefusedLoginTest : public StartScreensTest {
protected:
    static constexpr std::int64_t MIRA = 1002;

    RefusedLoginTest() {
        server.With([](server::World& world) { world.Enter(MIRA).outsideAccounts.insert("google:mira"); });
        // Has to be set before `Start`, so that the very first login is refused. The kind of error
        // matters: "busy" never leads to the sign-in screen, as the test of the busy server below
        // shows, but this refusal does.
        server.OverrideResponse(logIn, {.error = "who are you?", .times = server::GameServer::ALWAYS});
        Start();
        Until([] { return Shows(PanelType::SocialLogin); }, 0.05f);
        driver->Wait(0.6f);
        // The token is kept despite the refusals. So the game can go on trying to log the former
        // player in while the sign-in screen is open, and the tests below depend on this
        // competition.
        EXPECT_TRUE(GameServices::LocalData()->HasToken());
    }

    static std::int64_t Id() {
        return GameServices::Data(&game::model::Root::player, &game::model::Player::id);
    }

    // Members with initializers are set before the body of the constructor runs, so the
    // constructor can use this name although it is declared further down.
    const std::string logIn = "logged/player/init";
    const std::string signIn = "unlogged/loginbyplatformid";
};

TEST_F(StartScreensTest, BusyServerDoesNotLeadToTheSignInScreen) {
    // Looks after each step of 0.1 s, because a screen that appears only briefly would be missed
    // by one look at the end. A failed `ASSERT_FALSE` leaves only this lambda; the test itself
    // goes on.
    const auto pass = [this](float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.1f) {
            driver->Step(1, 0.1f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            ASSERT_FALSE(Shows(PanelType::SocialLogin)) << passed;
        }
    };
    Start();
    GoHome();
    server.OverrideResponse("logged/player/init", {.error = "busy", .times = server::GameServer::ALWAYS});
    // Cuts the connection, so that the game has to log in again and meets the error set just
    // before. In the other order, the new login might still succeed.
    server.HangUp();
    pass(50);
    LeaveGameBriefly();
    pass(50);
    // Without a connection, the server can't refuse anything.
    server.GoDown();
    pass(40);
    server.ComeBack();
    pass(30);
    server.RespondNormally();
    GoHome();
}

TEST_F(RefusedLoginTest, PlayerCanSignInWithAnotherAccount) {
    // The response is held so that the sign-in is certainly under way before the refusals end. If
    // they ended earlier, the former player might be logged in first, and the tap would come too
    // late, as in the next test.
    server.OverrideResponse(signIn, {.isHeld = true});
    outside->gamesSignIn.SetUser("mira");
    driver->Tap("GooglePlay");
    Until([this] { return Sent(signIn) > 0; }, 0.05f);
    server.RespondNormally();
    GoHome();
    EXPECT_EQ(Id(), MIRA);
    EXPECT_EQ(Sent(signIn), 1u);
}

TEST_F(RefusedLoginTest, GameStartsWithoutSignInOnceTheServerAcceptsTheLogin) {
    // Ends the refusals before the next override is set, because `RespondNormally` would remove
    // that one, too. The former player's next login is then held in the middle.
    server.RespondNormally();
    server.OverrideResponse(logIn, {.isHeld = true});
    server.ForgetRequests();
    Until([this] { return Sent(logIn) > 0; }, 0.05f);
    // Too late: the former player is already logging in.
    auto* const accounts = GameServices::GetService<framework::ISocialLoginManager>();
    // Reports the account as if the platform had just signed it in. The cast to a reference throws
    // if the service doesn't implement this interface, so the test can't pass without the call.
    dynamic_cast<framework::ISocialLoginAuthorizationChanged&>(*accounts).OnAuthorizationChanged("mira");
    driver->Tap("GooglePlay");
    driver->Wait(0.5f);
    server.RespondNormally();
    GoHome();
    EXPECT_FALSE(Shows(PanelType::SocialLogin));
    EXPECT_EQ(Id(), WREN);

    // The account isn't used later either, because the player hasn't tapped the button again.
    GameServices::LocalData()->ClearPlayer();
    GameServices::Gameplay()->gameActions.Restart();
    Until([] { return Shows(PanelType::SocialLogin); });
    driver->Wait(1);
    // Both counts start before the held login. That one is the only login, because the player's
    // data have been cleared before the restart, and the reported account has never been used for
    // a sign-in.
    EXPECT_EQ(Sent(signIn), 0u);
    EXPECT_EQ(Sent(logIn), 1u);
}

TEST_F(RefusedLoginTest, NextAttemptWaitsEvenAfterASlowRefusal) {
    server.RespondNormally();
    // Held and refused at once: the refusal is sent only when `RespondNormally` releases it, 6 s
    // after the request.
    server.OverrideResponse(logIn, {.isHeld = true, .error = "who are you?"});
    server.ForgetRequests();
    Until([this] { return Sent(logIn) > 0; }, 0.05f);
    // Simulate a slow connection.
    driver->Wait(6);
    server.RespondNormally();
    // Only 4 s have passed since the refusal, but 10 s since the request. If the game counted its
    // pause from the request, the slow response would already have used up a part of it.
    driver->Wait(4);
    EXPECT_EQ(Sent("unlogged/nop"), 1u);
    GoHome();
}

TEST_F(StartScreensTest, RestartRequestsTheSettingsAgain) {
    // Removes the settings from this response for good, so that at each start they have to come
    // with another one. A restart that didn't request that one again would leave them out.
    server.OverrideResponse("unlogged/getstaticdata",
                            {.more = server::Json::Parse(R"({"static_gamesettings": null})"),
                             .times = server::GameServer::ALWAYS});
    Start();
    for (const bool isFirst : {true, false}) {
        if (!isFirst) GameServices::Gameplay()->gameActions.Restart();
        // Right after `Restart`, the former main panel may still be shown, and `GoHome` would
        // return without a new start. The loading screen proves that it has begun.
        Until([] { return Shows(PanelType::Loading); });
        GoHome();
        EXPECT_TRUE(GameServices::Data(&game::model::Root::staticGameSettings)->friendsTabEnabled);
    }
}

TEST_F(StartScreensTest, NewTextsFromTheServerUpdateTheCurrentScreen) {
    Start();
    GoHome();
    // Sent without a request, while the main screen is already built. Its labels have to change in
    // place, since nothing here reopens the panel.
    server.SendRaw(R"({"static_clientstrings": {"B_FIGHT": {"en": "<b>Charge!</b>"}}})");
    Until([this] { return driver->Sees("Charge!"); });
}

TEST_F(StartScreensTest, RestartDropsQueuedPopups) {
    Start();
    GoHome();
    // Of two popups, the first one opens and the second one has to wait. The new level below adds
    // yet another reward, so the restart finds popups both open and waiting.
    for (int i = 0; i < 2; ++i) PanelsManager::ShowRewards({.rewards = {}, .label = "A gift"});
    Until([] { return Shows(PanelType::RewardsPopup); });
    server.With([](server::World& world) { world.AddXp(*world.FindPlayer(WREN), 100'000); });
    Until([] { return GameServices::Data(&game::model::Root::levelUpRewards) != nullptr; });
    // Holds the login after the restart, so the game stays on the loading screen. The count of 2
    // consists of the login of `Start` and this one.
    server.OverrideResponse("logged/player/init", {.isHeld = true});
    GameServices::Gameplay()->gameActions.Restart();
    Until([this] { return Sent("logged/player/init") == 2; });
    driver->Wait(0.5f);
    EXPECT_EQ(GameServices::GetService<PanelsManager>()->BackStack(), std::vector{PanelType::Loading});
}

TEST_F(StartScreensTest, OnlyDevelopersHaveAConsole) {
    Start();
    driver->Step(2);
    driver->PressKey(engine::Key::Backquote);
    driver->Step(2);
    const bool isForDevelopers = framework::Services::Core()->DevTools().Enabled();
    EXPECT_EQ(!driver->FindAll("Console").empty(), isForDevelopers);
}

TEST_F(StartScreensTest, MaintenanceCountsDownAndTheGameContinuesAfterIt) {
    Start();
    GoHome();
    Happen("closingsoon", 3);
    Until([this] { return driver->Sees("Bar/Maintenance/Face"); });
    driver->Wait(0.3f);
    CheckLayout("Bar/Maintenance", "maintenance-soon");

    // 630 s are 10 min 30 s. The display therefore starts with "10m" as long as the waits and the
    // layout check take no more than 30 s.
    Happen("maintenance", 630);
    Until([] { return Shows(PanelType::ServerMaintenance); });
    driver->Wait(0.5f);
    CheckLayout("ServerMaintenance", "maintenance");
    EXPECT_TRUE(driver->Text("Notice/Time").starts_with("10m")) << driver->Text("Notice/Time");

    // The game asks the server by itself whether the maintenance is over. The test waits for such
    // a request and makes sure that asking alone doesn't close the screen.
    server.ForgetRequests();
    Until([this] { return !server.Tasks().empty(); }, 0.05f);
    EXPECT_TRUE(Shows(PanelType::ServerMaintenance)) << "the maintenance isn't over yet";
    Happen("maintenance", 0);
    Until([] { return Shows(PanelType::Main) && !Shows(PanelType::Loading); }, 0.05f);
}

TEST_F(StartScreensTest, MaintenanceIsAnnouncedAtEachLoginUntilItBegins) {
    Happen("closingsoon", 1000);
    Start();
    GoHome();
    Until([this] { return driver->Sees("Bar/Maintenance/Face"); });

    driver->GetEngine().NotifyPause(true);
    driver->Step(3);
    // The maintenance begins and is over again while the game is paused. On return, the old
    // announcement must not be left on the screen.
    for (const int seconds : {600, 0}) Happen("maintenance", seconds);
    driver->GetEngine().NotifyPause(false);
    Until([this] { return !driver->Sees("Bar/Maintenance/Face"); });
}

TEST_F(StartScreensTest, MaintenanceCanBePostponedOrCalledOffWhileItsCountdownIsHidden) {
    constexpr const char* CHECK = "unlogged/checkmaintenance";
    const auto announce = [](std::int64_t start) {
        return R"({"maintenance_upcomming": )" + std::to_string(start) + "}";
    };
    Start();
    GoHome();
    // Kept for comparison: neither a postponed nor a cancelled maintenance may add a check,
    // because the game would restart when the response says that there is none.
    const std::size_t checks = Sent(CHECK);
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    // The first round postpones the maintenance by 1000 s, and the second one calls it off with 0.
    // Only after the first should the sign be visible again.
    for (const std::int64_t changed : {now + 1000, std::int64_t{0}}) {
        SCOPED_TRACE(changed);
        server.SendRaw(announce(GameServices::GetCurrentTimestamp() + 5));
        Until([this] { return driver->Sees("Bar/Maintenance/Face"); });
        PanelsManager::Show(PanelType::HeroEdit);
        Until([this] { return !driver->Sees("TopBar/Bar"); });
        server.SendRaw(announce(changed));
        // Longer than the 5 s of the first announcement. A hidden countdown that still used the
        // old time would run out here and send a check.
        WaitSlowly(8);
        PanelsManager::Show(PanelType::Main);
        Until([this] { return driver->Sees("TopBar/Bar"); });
        EXPECT_EQ(driver->Sees("Bar/Maintenance/Face"), changed > 0);
        EXPECT_EQ(Sent(CHECK), checks) << "the game restarts if there is no maintenance";
    }
    // The countdown also ends while it is hidden, or if it is shown again at that moment.
    for (const bool isShownAgain : {true, false}) {
        SCOPED_TRACE(isShownAgain);
        server.ForgetRequests();
        const std::int64_t start = GameServices::GetCurrentTimestamp() + 5;
        server.SendRaw(announce(start));
        Until([this] { return driver->Sees("Bar/Maintenance/Face"); });
        PanelsManager::Show(PanelType::HeroEdit);
        Until([start] { return GameServices::GetCurrentTimestamp() > start; });
        // Showing the panel at this very moment could let a hidden and a visible countdown end
        // together. The 3 s below leave time for a second check, so exactly one proves that they
        // don't both act.
        if (isShownAgain) PanelsManager::Show(PanelType::Main);
        Until([&] { return Sent(CHECK) > 0; });
        WaitSlowly(3);
        EXPECT_EQ(Sent(CHECK), 1u);
        GoHome();
    }
}

TEST_F(StartScreensTest, UnreachableServerShowsTheMaintenanceScreenAndIsTriedAgain) {
    // An upgrade turns an HTTP request into a lasting connection, and 502 is the status for a
    // gateway whose server doesn't respond. The game gets no end of the maintenance this way and
    // shows about 15 minutes of its own.
    server.RefuseUpgrades(502);
    Start();
    Until([] { return Shows(PanelType::ServerMaintenance); });
    driver->Wait(0.5f);
    EXPECT_FALSE(Shows(PanelType::Loading));
    const std::string time = driver->Text("Notice/Time");
    EXPECT_TRUE(time.starts_with("14m") || time.starts_with("15m")) << time;
    // One step of 901 s passes the 15 minutes (900 s) at once. The attempt that follows fails
    // again, so the countdown has to reappear.
    driver->Step(1, 901);
    driver->Step(2);
    Until([this] { return driver->Sees("Notice/Time/Timer/Face"); }, 0.05f);

    server.RefuseUpgrades(0);
    driver->Step(1, 901);
    Until([] { return Shows(PanelType::Main); }, 0.05f);
}

TEST_F(StartScreensTest, RequiredUpdateShowsBothVersionsAndOpensTheStore) {
    Start();
    GoHome();
    GameServices::GetService<game::model::GameSettings>()->androidStoreUrl = "https://store.example";
    Happen("versionrequired");
    Until([] { return Shows(PanelType::GameUpdateRequired); });
    driver->Wait(0.5f);
    CheckLayout("GameUpdateRequired", "update-required");
    EXPECT_EQ(driver->Text("Current/Version"), framework::GameVersion::VersionString());
    EXPECT_EQ(driver->Text("Needed/Version"), "9.0.0");
    // The back key must not close this panel, since the game can't be played without the update.
    // It also has to stay after the store has been opened.
    driver->PressBack();
    driver->Tap("Content/Update");
    EXPECT_EQ(system->opened, std::vector<std::string>{"https://store.example"});
    EXPECT_TRUE(Shows(PanelType::GameUpdateRequired));
}

TEST_F(StartScreensTest, NewerVersionIsOfferedAtHomeOnceADay) {
    Happen("versionlatest");
    Start();
    Until([] { return Shows(PanelType::UpdateAvailable); });
    driver->Wait(0.5f);
    CheckLayout("UpdateAvailable", "update-available");
    driver->Tap("Buttons/No");
    driver->Wait(3);
    EXPECT_FALSE(Shows(PanelType::UpdateAvailable));

    Start();
    GoHome();
    driver->Wait(3);
    EXPECT_FALSE(Shows(PanelType::UpdateAvailable)) << "not again today";

    // Only a wrong clock can have set the reminder more than a day ahead.
    GameServices::LocalData()->nextUpdateReminderTs.Set(GameServices::GetCurrentTimestamp() + 1'000'000);
    Start();
    Until([] { return Shows(PanelType::UpdateAvailable); });
    driver->Wait(0.5f);
    driver->Tap("Buttons/Yes");
    EXPECT_EQ(system->opened.size(), 1u);
    driver->Wait(0.5f);
    EXPECT_FALSE(Shows(PanelType::UpdateAvailable));
}

TEST_F(StartScreensTest, ReloadCoversTheScreenUntilAllResponsesHaveArrived) {
    Start();
    GoHome();
    // Holding the login stretches the reload after the lost connection, so that the cover can be
    // examined. The main panel must stay beneath it: this is no full restart.
    server.OverrideResponse("logged/player/init", {.isHeld = true});
    server.HangUp();
    Until([this] { return driver->Sees("ReloadInfo/Cover"); });
    EXPECT_TRUE(Shows(PanelType::Main));
    driver->Wait(0.8f);
    CheckLayout("ReloadInfo", "reload");
    server.RespondNormally();
    Until([this] { return !driver->Sees("ReloadInfo/Cover"); });
    EXPECT_TRUE(Shows(PanelType::Main));
    EXPECT_FALSE(Shows(PanelType::Loading));
    // Checked right after the cover has gone. A request still in progress would mean that players
    // could act on data that aren't complete.
    EXPECT_EQ(GameServices::Gameplay()->RequestsInProgressCount(), 0);

    server.RefuseUpgrades(502);
    server.HangUp();
    Until([] { return Shows(PanelType::ServerMaintenance); });
    driver->Wait(0.2f);
    EXPECT_FALSE(driver->Sees("ReloadInfo/Cover"))
        << "it would cover the explanation on the maintenance screen";
}

TEST_F(StartScreensTest, RefusedStartIsRepeatedEvenBelowAPopup) {
    Start();
    GoHome();
    // The response is delayed by 1 s to leave time for opening the popup before the refusal
    // arrives. Only one login is refused, so the repeated one succeeds.
    server.OverrideResponse("logged/player/init", {.delay = std::chrono::seconds(1), .error = "busy"});
    GameServices::Gameplay()->gameActions.Restart();
    Until([this] { return Sent("logged/player/init") == 2; });
    // Simulate a popup that opens during the start, such as the choice of a gift after a roll that the
    // restart has interrupted.
    PanelsManager::ShowWhenReady(PanelType::RewardsPopup);
    UntilAnswered();
    driver->Wait(0.5f);
    // An assertion that ends the test, because the next line uses the pointer to this panel, which
    // is null if the popup isn't shown.
    ASSERT_TRUE(Shows(PanelType::RewardsPopup));
    PanelsManager::GetShowedPanel<GamePanel>(PanelType::RewardsPopup)->Close();
    GoHome();
}

TEST_F(StartScreensTest, RestartWhileAPanelLoadsStillLeadsHome) {
    Start();
    GoHome();
    PanelsManager::Show(PanelType::UpdateAvailable);
    // Follows `Show` without a step in between, so the panel is still on its way. When it arrives
    // late, it must not open over the new start.
    GameServices::Gameplay()->gameActions.Restart();
    Until([] { return Shows(PanelType::Loading); });
    GoHome();
    EXPECT_FALSE(Shows(PanelType::UpdateAvailable));
}

}  // namespace
}  // namespace client
