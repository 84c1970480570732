/*
 * Tests the login manager with a simulated platform sign-in and a user id setting that is stored
 * in a file. A login goes from the manager to the platform, and its outcome comes back through a
 * callback while the clock advances; success stores the id and failure clears it.
 */
#include "framework/services/social/SocialLoginManager.h"

#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "framework/services/social/SocialLoginInitializer.h"
#include "platform/social/HostGamesSignIn.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

using platform::SignInOutcome;
using Text = std::optional<std::string>;

struct LoginStorage final : ISocialLoginStorage {
    explicit LoginStorage(ServiceLocator& services) : file(services, "", "login") {}
    LocalDataSetting<Text>* SocialLoginUserId() override { return &userId; }

    // Has to be declared before the setting, which is constructed with it.
    JsonFileLocalDataStorage file;
    LocalDataSetting<Text> userId{file, "user", std::nullopt};
};

class SocialLoginManagerTest : public ServicesFixture {
protected:
    // `games` is built first, then Create makes the services that `storage` needs, and the manager
    // comes last because it is given the storage.
    SocialLoginManagerTest() : storage(Create()) { SocialLoginInitializer::Create(&storage); }

    ISocialLoginManager& Manager() { return *locator->GetService<ISocialLoginManager>(); }
    std::optional<bool> LogIn() {
        // Shared with the callback, which may still be held after the 2 simulated seconds below.
        // An empty result means that it hasn't run.
        const auto result = std::make_shared<std::optional<bool>>();
        Manager().Login([result](bool isAuthorized) { *result = isAuthorized; });
        for (int i = 0; i < 20; ++i) {
            time.Advance(0.1);
            engine.Step();
        }
        return *result;
    }

    platform::HostGamesSignIn games{engine, "wren"};
    LoginStorage storage;
};

TEST_F(SocialLoginManagerTest, SuccessfulLoginStoresUserId) {
    storage.userId.Set("earlier");
    EXPECT_EQ(Manager().AuthorizedUserId(), "") << "the user of an earlier run has to sign in again";
    EXPECT_EQ(LogIn(), true);
    EXPECT_EQ(Manager().AuthorizedUserId(), "wren");
    EXPECT_EQ(storage.userId.Get(), "wren");
}

TEST_F(SocialLoginManagerTest, FailedLoginReportsFailureAndClearsStoredUserId) {
    struct Case {
        const char* user;
        SignInOutcome signIn;
    };
    // In the last two cases the sign-in itself works, but the manager must refuse the user ids ""
    // and "1000".
    for (const Case& failure : {Case{"wren", SignInOutcome::Cancelled}, Case{"wren", SignInOutcome::Fails},
                                Case{"", SignInOutcome::Works}, Case{"1000", SignInOutcome::Works}}) {
        // Set again for each case, so that the empty value below results from this failure and not
        // an earlier one.
        storage.userId.Set("earlier");
        games.SetUser(failure.user);
        games.SetSignIn(failure.signIn);
        EXPECT_EQ(LogIn(), false);
        EXPECT_FALSE(Manager().IsAuthorized());
        EXPECT_EQ(storage.userId.Get(), std::nullopt);
    }
}

TEST_F(SocialLoginManagerTest, SecondLoginIsIgnoredWhileFirstIsInProgress) {
    std::string answers;
    Manager().Login([&answers](bool) { answers += "first"; });
    // The second callback is dropped without an answer. The steps made here deliver the first one.
    EXPECT_EQ(LogIn(), std::nullopt);
    EXPECT_EQ(answers, "first");
}

TEST_F(SocialLoginManagerTest, LoginWorksAgainAfterASignInThatNeverFinished) {
    games.SetSignIn(SignInOutcome::NeverAnswers);
    EXPECT_EQ(LogIn(), std::nullopt);
    games.SetSignIn(SignInOutcome::Works);
    // With the 2 seconds spent in LogIn, 22 simulated seconds have now passed, enough for the
    // unanswered sign-in to stop blocking new ones.
    time.Advance(20);
    engine.Step();
    EXPECT_EQ(LogIn(), true);
}

TEST_F(SocialLoginManagerTest, LoginFailsWithoutPlatformSignIn) {
    locator->RemoveService<ISocialLoginManager>();
    engine.Withdraw<platform::IGamesSignIn>();
    // The manager is created again without storage, so a login has to fail cleanly with neither a
    // platform sign-in nor a place for the user id.
    SocialLoginInitializer::Create(nullptr);
    EXPECT_EQ(LogIn(), false);
}

}  // namespace
}  // namespace framework
